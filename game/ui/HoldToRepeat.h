#pragma once

#include "engine/ui/Widget.h"

// Makes a button repeat an action for as long as it is held. A tap still calls onClick.
//
//     <Button class="HoldToRepeat" onClick="OnUpgradeButtonClick" onRepeat="OnUpgradeButtonClick"/>
class HoldToRepeat : public Widget
{
public:
    Action onRepeat;

    void Stop() { std::exchange(_repeating, {}).Kill(); }    // onRepeat calls this when the action is no longer possible

    bool IsRepeating() const { return _repeating.IsRunning(); }    // true while the button is held; false by the time onClick is called

protected:
    void OnPress(bool isPressed) override;

    void OnDrag(Vector2 delta) override;

    void OnDisable() override { Stop(); }

private:
    Task _repeat();
    void RepeatOnce();

    TaskHandle _repeating;
};
