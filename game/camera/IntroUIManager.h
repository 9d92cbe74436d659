#pragma once

#include "engine/ui/Label.h"

// The game's title and subtitle, shown during the opening cinematic
class IntroUIManager : public Component
{
public:
    Ref<Label> titleLabel, subTitleLabel;

    void ShowTitleLabel(double delay);    // in seconds
    void ShowSubTitleLabel(double delay);
    void HideTitleLabel();
};
