#pragma once

#include "engine/ui/Anchor.h"
#include "engine/ui/Sprite.h"

// Photo mode's buttons for the sky. Some of them choose what the sky shows; the others make the camera look up.
class SkySwitches : public Component
{
public:
    static Ref<SkySwitches> instance;

    Ref<Anchor> topLeftAnchor_CameraMenu, topRightAnchor_CameraMenu, bottomAnchor_CameraMenu;
    Ref<Sprite> constellationLinesSprite, constellationLabelsSprite, landSprite, observationButonSprite, arModeButtonSprite;
    Ref<Object> observationButton;          // hidden in AR mode
    Ref<Object> constellationListButton;    // shown only while the camera looks up at the sky in observation mode
    Ref<Object> observationNoticeTicker, arModeNoticeTicker;

    void Show(bool isShown);    // slides the buttons onto or off the screen

    void Observe();    // toggles observation mode, in which the camera looks up at the sky

    // Opens photo mode and starts observation mode. Then calls `turnSky`, which must bring a constellation or planet into view.
    void ShowInSky(std::function<void()> turnSky);
    void OnARModeButtonClickForObserveBox();    // opens photo mode at the telescope and starts AR mode

    void OnShowConstellationLinesButtonClick();
    void OnShowConstellationLabelsButtonClick();
    void OnShowLandButtonClick();    // shows or hides the planets, not the land
    void OnShowConstellationArtButtonClick();
    void OnObservationButtonClick();
    void OnARModeButtonClick();    // first asks for permission to use the device's location
    void OnConstellationListButtonClick();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void ShowNotices();
    Task _startARModeForDelayedPermission();

    bool _isShown = false;
    TaskHandle _permission;
};
