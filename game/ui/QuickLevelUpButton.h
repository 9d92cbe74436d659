#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Flash.h"

// A button of the quick menu that lets somebody grow without opening the list. It picks them itself; when nobody can grow it shows, pale, who will be next.
class QuickLevelUpButton : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> valueLabel, levelLabel;
    Ref<Flash> levelUpEff;

protected:
    void OnEnable() override;

    virtual void Pick() = 0;    // each second, and after each level

    // Of those that can grow the last one in the player's list, which earns most; else the cheapest of those that are there.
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

    void Show(const std::string& id, bool isAvailable, double cost, int level);
    void ShowLevelUp(std::string_view newsTerm);
    void Refuse();

private:
    Task _pickEverySecond();

    TaskHandle _picking;
};
