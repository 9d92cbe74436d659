#pragma once

// The precompiled header of game/, with the headers that most files there include. Changing any of them rebuilds the whole game.

#include "engine/Std.h"
#include "engine/base/Json.h"
#include "engine/layout/Layout.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/sound/SoundSource.h"
#include "engine/tasks/Task.h"
#include "engine/text/Texts.h"
#include "engine/ui/Box.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "game/tables/Table.h"
