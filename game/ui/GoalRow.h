#pragma once

#include "engine/ui/ProgressBar.h"
#include "game/ui/PriceButton.h"

// A list row for a goal, such as an achievement, with its description, progress and reward in gems. The row's layout uses the style "goal".
class GoalRow : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> nameLabel, descLabel, countLabel;
    Ref<ProgressBar> progressBar;
    Ref<PriceButton> getButtonObj;

    void OnGetButtonClick();    // claims the gems and updates the whole list

protected:
    struct Goal
    {
        std::string picture, name, desc;
        int progress = 0, clearValue = 1;    // the reward can be claimed when `progress` has reached `clearValue`
        double gems = 0;
        bool isComplete = false;    // true if there is nothing left to claim
    };

    // When the player taps the button, the row calls `claim`, which must mark the reward as taken and return its gems, or 0 if there is
    // nothing to claim. The row then credits the gems.
    void Show(const Goal& goal, std::function<int()> claim);

private:
    std::function<int()> _claim;
};
