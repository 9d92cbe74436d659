#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AdRewards.h"

// How many films there were of a kind, and what they bring when there are enough
class AccListItem : public Component
{
public:
    AdBonus bonus = AdBonus::Heart;
    Ref<Label> countLabel, rewardLabel;
    Ref<ProgressBar> bar;
    Ref<Object> getButtonObj, highlight;

    std::function<void()> onTaken;

    void UpdateUI();
    void OnGetButtonClick();

protected:
    void OnCreate() override;

private:
    void Give() const;
};

// All four, below whatever offers a film: <AccContents y="-200"/>
class AccContents : public Component
{
public:
    std::vector<Ref<AccListItem>> items;

    void Highlight(AdBonus bonus);
    void WhenTaken(const std::function<void()>& call);    // hearts or stars come faster from then on
};
