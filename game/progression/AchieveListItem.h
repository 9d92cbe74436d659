#pragma once

#include "game/progression/AchieveRules.h"
#include "game/ui/GoalRow.h"

// One achievement and its next step.
class AchieveListItem : public GoalRow
{
public:
    void Init(AchieveType type);
    void OnGetButtonClick();

private:
    AchieveType _type{};
};
