#pragma once

#include "engine/ui/Box.h"
#include "game/home/HudButton.h"

// The way to the wishes. On a strip beside it one reads the present one for a while; when it has come true, in gold until somebody touches it.
class WishButton : public HudButton
{
public:
    Ref<Box> strip;
    Ref<Label> wishLabel, countLabel;

    static void Tell();    // the present wish, again

protected:
    void OnStart() override;

private:
    Task _tell();
    void ShowWish(bool isGolden);
    void ShowStrip(bool isShown);
};
