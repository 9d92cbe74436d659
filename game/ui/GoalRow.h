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

    void OnGetButtonClick();    // the gems fly to their counter, and the list shows what comes next

protected:
    struct Goal
    {
        std::string picture, name, desc;
        int progress = 0, clearValue = 1;
        double gems = 0;
        bool isComplete = false;    // there is nothing more to get
    };

    void Show(const Goal& goal, std::function<int()> claim);    // tells the gems that it gives

private:
    std::function<int()> _claim;
};
