#pragma once

#include "engine/ui/Anchor.h"
#include "engine/ui/Sprite.h"

// Above the photo mode: what the sky shows, and the ways to look up at it.
class SkySwitches : public Component
{
public:
    static Ref<SkySwitches> instance;

    Ref<Anchor> topLeftAnchor_CameraMenu, topRightAnchor_CameraMenu, bottomAnchor_CameraMenu;
    Ref<Sprite> constellationLinesSprite, constellationLabelsSprite, landSprite, observationButonSprite, arModeButtonSprite;
    Ref<Object> observationButton, constellationListButton;    // not while the device shows the sky
    Ref<Object> observationNoticeTicker, arModeNoticeTicker;

    void Show(bool isShown);    // they slide in and out

    void Observe();    // up to the stars, or down again

    // From elsewhere: into the photo mode and up to the sky, and there to something.
    void ShowInSky(std::function<void()> turnSky);
    void OnARModeButtonClickForObserveBox();    // to the telescope, and the sky as it stands outside

    void OnShowConstellationLinesButtonClick();
    void OnShowConstellationLabelsButtonClick();
    void OnShowLandButtonClick();    // the planets
    void OnShowConstellationArtButtonClick();
    void OnObservationButtonClick();
    void OnARModeButtonClick();    // once the player has allowed to look for the place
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
