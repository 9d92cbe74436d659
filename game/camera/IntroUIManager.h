#pragma once

#include "engine/ui/Label.h"

// The game's name over the night in which the garden begins.
class IntroUIManager : public Component
{
public:
    Ref<Label> titleLabel, subTitleLabel;

    void ShowTitleLabel(double delay);
    void ShowSubTitleLabel(double delay);
    void HideTitleLabel();
};
