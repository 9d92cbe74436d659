#pragma once

// What nearly every screen of the game includes, precompiled once for all of it.

#include "engine/Std.h"
#include "engine/base/Json.h"
#include "engine/layout/Layout.h"
#include "engine/motion/Tween.h"
#include "engine/tasks/Task.h"
#include "engine/text/Texts.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/core/GameData.h"
