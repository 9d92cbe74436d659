#pragma once

#include "engine/ui/Button.h"

// A small round button with an "i". A tap shows an explanation for a few seconds. A second tap on the button, or a tap on
// the explanation, hides it.
//
//     <Tooltip style="help" x="420" y="70" text="UIMenu/Making_Help"/>
class Tooltip : public Button
{
public:
    Ref<Widget> bubble;

    void Hide();

protected:
    void OnClick() override;

    void OnDisable() override { Hide(); }

private:
    Task _show();

    TaskHandle _showing;
};
