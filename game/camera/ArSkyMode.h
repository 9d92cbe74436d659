#pragma once

#include "game/camera/CameraTransitions.h"

// The sky in the player's hand: the camera looks where the device points, and the stars stand where they stand outside. The MyCameraController
// has one and hands on to it.
class ArSkyMode : public Component
{
public:
    static inline std::function<void(bool isShown)> ShowArrowButtons = [](bool) {};    // the photo menu's; it says how

    float lowPassFilterFactor = 0.2f;    // share of the way to where the device points, sixty times a second

    static bool IsGyroSupported();

    // Without a gyroscope it stays off and says so. Whoever forces it off sees to the arrows.
    void SetARMode(bool isOn, bool isForcedOff);

    void Follow();    // in each frame while it is on

    void CleanLocationService();
    void RotateCeletitialWithLocation();

private:
    void Begin();
    void End(bool isForcedOff);
    void TakeCalibration();
    Quaternion LookOfDevice() const;
    float NorthOfDevice() const;
    Task _startCheckLocationService();
    Task _startCheckNorth();

    // When it began: where the device pointed, in degrees from north over east, and the camera in the garden
    float _calibration = 0;
    float _cameraBase = 0;

    CamInfo _backedUp;
    float _lastLatitude = 0, _lastLongitude = 0;
    float _northOffsetAngleY = 0;    // where north is in the garden, in degrees from z over x
};
