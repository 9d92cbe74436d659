#pragma once

#include "game/camera/CameraTransitions.h"
#include "game/devtools/TestTakePhoto.h"
#include "game/ui/Popup.h"

// Takes the camera along its children.
class PathTest : public Component
{
public:
    Tween way;

protected:
    void OnStart() override;
};

// A meadow beside the garden with things to try: bubbles, flying gains, a lamp that notices who comes, figures of the sky, photographs.
class TestMeadow : public Component
{
public:
    Ref<Object> visitor;
    Ref<TestTakePhoto> photographer;
    Ref<PathTest> path;

    static TestMeadow* Visit();    // it is made anew each time
    void TakePhotos();             // as soon as one is there
    void Leave();

protected:
    void OnStart() override;

private:
    Task _strollPastTheLamp();
    Task _takePhotos();

    Ref<class TestMenu> _menu;
    CamInfo _garden;    // where the camera was there
};

// What one can start on the meadow.
class TestMenu : public Component
{
public:
    Ref<class Label> constellationSwitchLabel;

    Ref<TestMeadow> meadow;

    void OnConstellationSwitchButtonClick();
    void OnGainButtonClick();
    void OnTakePhotoButtonClick();
    void OnBackButtonClick();

protected:
    void OnCreate() override;

private:
    void UpdateLabel();

    int _constellationSelectedIndex = 0;
};
