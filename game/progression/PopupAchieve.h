#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/GoalRow.h"
#include "game/ui/ListPopup.h"

// The achievement list. The achievements closest to their next reward come first.
class PopupAchieve : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    void Init();
};

// A row in PopupAchieve: an achievement and its current step.
class AchieveListItem : public GoalRow
{
public:
    void Init(AchieveType type);
};
