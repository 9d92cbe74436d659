#pragma once

#include "engine/ui/WidgetTween.h"
#include "game/ui/Flash.h"
#include "game/ui/PriceButton.h"

// The row of somebody or something that grows: its picture and level, what it earns, and the price of the next level; or what it still waits for.
// Its layout is a row of the style "growing".
class LevelUpRow : public Component
{
public:
    Ref<Label> levelLabel, nameLabel, getValueLabel, addValueLabel, unlockDescLabel;
    Ref<Sprite> picture;
    Ref<Box> content;
    Ref<Widget> tile;
    Ref<Object> unlockPivot, lockPivot, levelPivot;
    Ref<PriceButton> upgradeButtonObj;
    Ref<Flash> levelUpEffObj;                 // shines and sparkles over the row
    std::vector<Ref<WidgetTween>> pumping;    // of what has changed

protected:
    struct Income
    {
        double now, next;    // at the next level
        double seconds;      // for one time
    };

    void ShowPicture(const std::string& id, bool isHere);    // pale while it isn't
    void ShowLevel(int level, const Income& income);
    void ShowLocked(const std::string& reason);
    void StartLevelUpEffNew();
};
