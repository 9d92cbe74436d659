#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ui/RewardItems.h"

// Something that was in a chest: what it is, and how far it has come towards being here, or its next level.
class ChestRewardListItem : public Component
{
public:
    Ref<Box> rewardBg;
    Ref<RewardIcon> picture;
    Ref<Label> nameLabel, countLabel, levelLabel, barCountLabel, descLabel;
    Ref<Object> namePivot, levelPivot, barPivot;
    Ref<ProgressBar> bar;

    void Init(const RewardInfo& info, bool isNew);

private:
    struct Owned
    {
        int level = 0, maxLevel = 0;    // 0 is not open yet
        int count = 0, needed = 0;
    };

    void ShowOwned(const Owned& owned, bool isNew);
};
