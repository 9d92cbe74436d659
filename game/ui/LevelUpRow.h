#pragma once

#include "engine/ui/WidgetTween.h"
#include "game/ui/Flash.h"
#include "game/ui/PriceButton.h"

// A list row for a character or an area, with its icon, level and income, and the price of the next level. While the character or area is
// locked, the row says how to unlock it. The row's layout uses the style "growing".
class LevelUpRow : public Component
{
public:
    Ref<Label> levelLabel, nameLabel, getValueLabel, addValueLabel, unlockDescLabel;
    Ref<Sprite> picture;
    Ref<Box> content;
    Ref<Widget> tile;
    Ref<Object> unlockPivot, lockPivot, levelPivot;
    Ref<PriceButton> upgradeButtonObj;
    Ref<Flash> levelUpEffObj;                 // light and sparks over the row
    std::vector<Ref<WidgetTween>> pumping;    // pulse animations of the values that change with the level

protected:
    struct Income
    {
        double now, next;    // income per collection, at the current and the next level
        double seconds;      // time between collections
    };

    void ShowPicture(const std::string& id, bool isUnlocked);    // a locked row is greyed out
    void ShowLevel(int level, const Income& income);
    void ShowLocked(const std::string& reason);
    void StartLevelUpEffNew();
};
