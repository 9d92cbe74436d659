#pragma once

#include "engine/ui/Button.h"

// A small round i on what it explains. A tap shows its words for a while, another one hides them.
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
