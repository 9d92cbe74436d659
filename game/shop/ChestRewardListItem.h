#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ui/RewardItems.h"

// A card that shows one reward from an opened chest. For an animal or a costume item, the card also shows how many pieces the player has
// and how many are needed to unlock it or to reach its next level.
class ChestRewardListItem : public Component
{
public:
    Ref<Box> rewardBg;
    Ref<RewardIcon> picture;
    Ref<Label> nameLabel, countLabel, levelLabel, barCountLabel, descLabel;
    Ref<Object> namePivot, levelPivot, barPivot;
    Ref<ProgressBar> bar;

    void Init(const RewardInfo& info, bool isNew);    // `isNew` is true for the player's first piece of an animal or a costume item

private:
    // The player's progress with an animal or a costume item.
    struct Owned
    {
        int level = 0, maxLevel = 0;    // `level` is 0 while the animal or costume item is locked
        int count = 0, needed = 0;      // pieces that the player has, and pieces needed for the next level
    };

    void ShowOwned(const Owned& owned, bool isNew);
};
