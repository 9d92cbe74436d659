#pragma once

#include "engine/ui/Button.h"

// Lies over the whole screen while the camera tours the island. A tap tells how to stop, two of them stop.
class ObserveBox : public Component
{
public:
    static inline Ref<ObserveBox> instance;    // only then

    Ref<Widget> messageLabelObj;
    Ref<Button> arModeButtonObj;    // to the sky as it stands outside, if the device knows how it is held

    void OnClick();
    void OnOneButtonClick();
    void OnDoubleButtonClick();
    void OnARModeButtonClick();

protected:
    void OnCreate() override;

private:
    Task _hint();
    void ShowHint(bool isShown);

    TaskHandle _hinting;
    double _lastClick = -1;
};
