#pragma once

#include "game/camera/CameraTransitions.h"
#include "game/devtools/TestTakePhoto.h"
#include "game/ui/Popup.h"

// A component that moves the camera along a Bezier curve. The object's children are the control points and the end of the curve.
class PathTest : public Component
{
public:
    Tween way;    // the camera's movement; co_await it to wait until the camera has arrived

protected:
    void OnStart() override;
};

// A test area beside the island, for billboards, floating labels such as "+12", a lamp that lights up when somebody is near, constellations
// and photos of animals.
class TestMeadow : public Component
{
public:
    Ref<Object> visitor;
    Ref<TestTakePhoto> photographer;
    Ref<PathTest> path;

    static TestMeadow* Visit();    // returns the test area; creates it first if it doesn't exist yet
    void TakePhotos();             // waits until the camera has arrived, then photographs all animals
    void Leave();                  // destroys the test area and returns to the island

protected:
    void OnStart() override;

private:
    Task _walkPastLamp();
    Task _takePhotos();

    Ref<class TestMenu> _menu;
    CamInfo _previousCamera;    // the camera's position before the visit
};

// The buttons of the test area.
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
