#pragma once

// The words of every kind that the player's record bears, for who goes through it field by field.

#include "game/core/AchieveType.h"
#include "game/core/BuffType.h"
#include "game/core/NoticeType.h"
#include "game/core/RewardType.h"
#include "game/core/TutorialSteps.h"
