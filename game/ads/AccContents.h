#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AdRewards.h"

// A card for one kind of ad. It shows how many such ads the player has watched, how many are needed for the bonus, and the bonus itself.
class AccListItem : public Component
{
public:
    AdBonus bonus = AdBonus::Heart;
    Ref<Label> countLabel, rewardLabel;
    Ref<ProgressBar> bar;
    Ref<Object> getButtonObj, highlight;

    std::function<void()> onTaken;    // called after the player has collected the bonus

    void UpdateUI();
    void OnGetButtonClick();

protected:
    void OnCreate() override;

private:
    void Give() const;
};

// The cards for all four kinds of ad. They belong in popups that offer a rewarded ad: <AccContents y="-200"/>
class AccContents : public Component
{
public:
    std::vector<Ref<AccListItem>> items;

    void Highlight(AdBonus bonus);    // highlights the card for the kind of ad that the popup offers

    // Calls `call` whenever the player has collected a bonus. The popup must then update the reward that it offers, because a bonus can
    // raise the player's income.
    void WhenTaken(const std::function<void()>& call);
};
