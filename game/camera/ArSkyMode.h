#pragma once

#include "game/camera/CameraTransitions.h"

// The camera's AR mode: the camera looks where the device points, and the game's sky matches the real one. Other code calls
// MyCameraController, which owns this component and forwards the calls.
class ArSkyMode : public Component
{
public:
    // Shows or hides photo mode's arrow buttons. Set by CameraMenu.
    static inline std::function<void(bool isShown)> ShowArrowButtons = [](bool) {};

    // How fast the camera follows the device: the fraction of the remaining rotation that it covers in 1/60 second.
    float lowPassFilterFactor = 0.2f;

    static bool IsGyroSupported();

    // Switches AR mode on or off. Without a gyroscope, it stays off and the player sees a message. When AR mode ends, photo mode's arrow
    // buttons reappear. Pass true as `isForcedOff` to prevent this, if the caller shows or hides the buttons itself.
    void SetARMode(bool isOn, bool isForcedOff);

    void Follow();    // turns the camera to where the device points; call this every frame while AR mode is on

    void CleanLocationService();            // ends the search for the device's location
    void RotateCeletitialWithLocation();    // turns the sky to match the real one at the last known location

private:
    void Begin();
    void End(bool isForcedOff);
    void TakeCalibration();
    Quaternion RotationOfDevice() const;
    float NorthOfDevice() const;
    Task _startCheckLocationService();
    Task _startCheckNorth();

    float _deviceBase = 0;    // the device's heading when AR mode started, in degrees clockwise from north
    float _cameraBase = 0;    // the camera's heading when AR mode started, in degrees clockwise from the scene's z axis

    CamInfo _viewBefore;    // the camera's view before AR mode
    float _lastLatitude = 0, _lastLongitude = 0;
    float _northOffsetAngleY = 0;    // direction of north in the scene, in degrees clockwise from the z axis
};
