#pragma once

#include "engine/ui/ProgressBar.h"
#include "game/ui/PriceButton.h"

// The row of a goal: what to do, how far it is, and the gems for it. Its layout is a row of the style "goal".
class GoalRow : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> nameLabel, descLabel, countLabel;
    Ref<ProgressBar> progressBar;
    Ref<PriceButton> getButtonObj;

protected:
    struct Goal
    {
        std::string picture, name, desc;
        int progress = 0, clearValue = 1;
        double gems = 0;
        bool isComplete = false;    // there is nothing more to get
    };

    void Show(const Goal& goal);
    void Take(int gems);    // they fly to their counter
};
