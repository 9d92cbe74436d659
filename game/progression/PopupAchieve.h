#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/GoalRow.h"
#include "game/ui/ListPopup.h"

// The player's achievements, the next one to take on top.
class PopupAchieve : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    void Init();
};

// One of them, and its next step.
class AchieveListItem : public GoalRow
{
public:
    void Init(AchieveType type);
};
