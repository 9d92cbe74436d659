#pragma once

#include "engine/ui/Button.h"

// Starts the camera's tour of the island, and catches all touches until it ends. A tap shows how to stop the tour, and a double tap
// stops it.
class ObserveBox : public Component
{
public:
    static inline Ref<ObserveBox> instance;    // nullptr unless the tour is running

    Ref<Widget> messageLabelObj;
    Ref<Button> arModeButtonObj;    // starts AR mode; hidden if the device has no gyroscope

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
    double _lastClick = -1;    // Clock::UnscaledTime() of the last tap
};
