#include "game/camera/ObserveBox.h"

#include "engine/base/Clock.h"
#include "game/camera/ArSkyMode.h"
#include "game/camera/CinematicIdle.h"
#include "game/camera/MyCinematicManager.h"
#include "game/photos/SkySwitches.h"

LAYOUT(ObserveBox, messageLabelObj, arModeButtonObj, OnClick, OnARModeButtonClick);

void ObserveBox::OnCreate()
{
    instance = this;
    arModeButtonObj->Owner()->SetActive(ArSkyMode::IsGyroSupported());
    CinematicIdle::instance->ShowCinematicIdle();
    OnOneButtonClick();
}

void ObserveBox::OnClick()
{
    constexpr double doubleClick = 0.4;    // maximum time between the two taps, in seconds
    const double last = std::exchange(_lastClick, Clock::UnscaledTime());
    _lastClick - last < doubleClick ? OnDoubleButtonClick() : OnOneButtonClick();
}

void ObserveBox::OnOneButtonClick()
{
    if (!_hinting.IsRunning())
        _hinting = Run(_hint());
}

void ObserveBox::OnDoubleButtonClick()
{
    CinematicIdle::instance->StopShowCinematicIdle();
    MyCinematicManager::ShowMenus(true);
    DestroyMe();
}

void ObserveBox::OnARModeButtonClick()
{
    OnDoubleButtonClick();
    SkySwitches::instance->OnARModeButtonClickForObserveBox();
}

Task ObserveBox::_hint()
{
    co_await Seconds(1);    // wait for a second tap, which would make the hint unnecessary
    ShowHint(true);
    co_await Seconds(5);
    ShowHint(false);
}

void ObserveBox::ShowHint(bool isShown)
{
    constexpr double fading = 0.2;
    const float alpha = isShown ? 1 : 0;
    messageLabelObj->FadeTo(alpha, fading);
    arModeButtonObj->FadeTo(alpha, fading);
    arModeButtonObj->Debounce();    // the button ignores taps for half a second, so that a double tap doesn't press it
}
