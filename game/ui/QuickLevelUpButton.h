#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Flash.h"

// A button in the quick menu that levels up a character or an area, so that the player needn't open the list. The button itself chooses the
// character or area. If none can level up, the button is greyed out and shows the one with the cheapest next level.
class QuickLevelUpButton : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> valueLabel, levelLabel;
    Ref<Flash> levelUpEff;

protected:
    void OnEnable() override;

    virtual void Pick() = 0;    // chooses a character or an area and shows it; called every second and after each level-up

    // Returns an unlocked entry, and whether it can level up. If several can, returns the last one, because later entries earn more. If
    // none can, returns the one with the cheapest next level. If all entries are locked, returns nullptr and false.
    template <class Got, class CanGrow, class Cost>
    static std::pair<const Got*, bool> Choose(const std::vector<Got>& all, CanGrow canGrow, Cost cost)
    {
        for (const Got& got : std::views::reverse(all))
            if (got.IsOpen && canGrow(got))
                return {&got, true};

        const Got* cheapest = nullptr;
        for (const Got& got : all)
            if (got.IsOpen && (!cheapest || cost(got) < cost(*cheapest)))
                cheapest = &got;
        return {cheapest, false};
    }

    void Show(const std::string& id, bool isAvailable, double cost, int level);    // `cost` is infinite at the highest level
    void ShowLevelUp(std::string_view messageTerm);
    void Refuse();    // plays the refusal sound, and stops repeating the action if the button is held

private:
    Task _pickEverySecond();

    TaskHandle _picking;
};
