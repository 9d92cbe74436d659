#pragma once

// The precompiled header of game/rules, game/tables and game/backend.
// Don't include headers of the 3D world here: any change to them would recompile all three folders.

#include "engine/Std.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/MyDebug.h"
#include "game/tables/Table.h"
