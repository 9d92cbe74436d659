#pragma once

#include "game/core/SaveUserInfo.h"

// Returns the player's save. Every feature reads it and changes it in place. The rules and tables include this header instead of
// GameData.h, so that a change to scene objects doesn't recompile them.
SaveUserInfo& Save();
