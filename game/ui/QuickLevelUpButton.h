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
    void Show(const std::string& id, bool isAvailable, double cost, int level);
    void ShowLevelUp(std::string_view newsTerm);
    void StopHolding();

private:
    Task _pickEverySecond();

    TaskHandle _picking;
};
