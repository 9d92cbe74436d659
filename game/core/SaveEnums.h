#pragma once

// Includes the definitions of all enumerations in the save, for code that visits the save field by field.

#include "game/core/AchieveType.h"
#include "game/core/BuffType.h"
#include "game/core/NoticeType.h"
#include "game/core/RewardType.h"
#include "game/core/TutorialSteps.h"
