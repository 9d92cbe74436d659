#pragma once

#include "engine/ui/Button.h"

// A small round button with an "i". A tap shows an explanation for a few seconds, and another tap hides it.
//
//     <Tooltip style="help" x="420" y="70" text="UIMenu/Making_Help"/>
class Tooltip : public Button
{
public:
    Ref<Widget> bubble;

protected:
    void OnClick() override;
    void OnDisable() override;

private:
    Task _show();

    TaskHandle _showing;
};
