#include "game/camera/ArSkyMode.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"
#include "engine/device/LocationService.h"
#include "engine/device/MotionSensors.h"
#include "game/camera/CloseUp.h"
#include "game/camera/MyCameraController.h"
#include "game/core/PPManager.h"
#include "game/services/MyAnalytics.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/SoundManager.h"

namespace
{
constexpr const char* locationTag = "LocationService";
constexpr double moveDuration = 1;    // seconds

// Returns the heading of a horizontal direction in degrees: 0 along the y axis, 90 along the x axis.
float AngleOnGround(float x, float y)
{
    return x == 0 && y == 0 ? 0 : glm::degrees(std::atan2(x, y));
}

// Shows all constellations and their artwork. If `isWhole` is false, shows only the constellations that the player has opened, and no
// artwork.
void ShowWholeSky(bool isWhole)
{
    if (ConstellationManager* constellations = ConstellationManager::Instance())
    {
        constellations->SetArtInContellation(isWhole);
        constellations->ChangeViewConstellations(isWhole ? CameraMode::Constellation : CameraMode::None);
    }
}
}

bool ArSkyMode::IsGyroSupported()
{
    return MotionSensors::Current().hasGyroscope;
}

void ArSkyMode::SetARMode(bool isOn, bool isForcedOff)
{
    if (isOn == MyCameraController::instance->IsARModeOn)
        return;
    if (!isOn)
        return End(isForcedOff);
    if (IsGyroSupported())
        return Begin();
    MyDebug::LogWarning("SetGyroMode _isGyroSupported: false");
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/ARMode2");
}

void ArSkyMode::Begin()
{
    MyCameraController& camera = *MyCameraController::instance;
    auto* transitions = GetComponent<CameraTransitions>();
    // If the camera is still moving to another view, finish the move at once.
    _viewBefore = transitions->Destination();
    transitions->Cancel();
    Owner()->SetLocalPosition(_viewBefore.LocalPosition);
    camera.ResetAllRemainingValues();
    camera.EndObservation();

    MotionSensors::Current().Enable();
    TakeCalibration();
    ShowWholeSky(true);
    if (CelestialSphereController* sky = CelestialSphereController::instance.Get())
        sky->MoveTo(Owner()->Position(), moveDuration);    // the stars appear in the right directions only from the sphere's centre
    CleanLocationService();
    Run(_startCheckLocationService(), locationTag);
    SoundManager::instance->PlayBgm(BgmType::bgm_observation_mode);
    ShowArrowButtons(false);
    MyAnalytics::UseARMode();
    camera.IsARModeOn = true;
}

void ArSkyMode::End(bool isForcedOff)
{
    MyCameraController& camera = *MyCameraController::instance;
    camera.IsARModeOn = false;
    MotionSensors::Current().Disable();
    ShowWholeSky(false);
    CleanLocationService();
    if (CelestialSphereController* sky = CelestialSphereController::instance.Get())
    {
        sky->MoveTo(Vector3(0), moveDuration);
        sky->ReturnToTonight();
    }
    SoundManager::instance->PlayBgm(BgmType::bgm_main);

    const bool isPaused = std::exchange(camera.IsPauseInput, true);
    camera.MoveMainCameraTransform(_viewBefore.LocalPosition, CloseUp::Angles, _viewBefore.FieldOfView, moveDuration,
                                   [&camera, isPaused, isForcedOff]
                                   {
                                       camera.ResetAllRemainingValues();
                                       camera.IsPauseInput = isPaused;
                                       if (!isForcedOff)
                                           ShowArrowButtons(true);
                                   });
}

// --- where the device points ---

void ArSkyMode::TakeCalibration()
{
    const Vector3 device = MotionSensors::Current().Attitude() * Vector3(0, 0, -1);
    const Vector3 camera = Owner()->Forward();
    _deviceBase = AngleOnGround(device.x, device.y);
    _cameraBase = AngleOnGround(camera.x, camera.z);
}

// Returns the rotation that makes the camera look where the device points. MotionSensors uses right-handed axes with z up; the scene's axes
// are left-handed, with y up.
Quaternion ArSkyMode::RotationOfDevice() const
{
    const Quaternion upright = glm::angleAxis(glm::radians(-_deviceBase), Vector3(0, 0, 1)) * FromAngles({90, 0, 0});
    const Quaternion turned = glm::inverse(upright) * MotionSensors::Current().Attitude();
    return FromAngles({0, _cameraBase, 0}) * Quaternion(-turned.w, turned.x, turned.y, -turned.z);
}

void ArSkyMode::Follow()
{
    const float share = 1 - std::pow(1 - lowPassFilterFactor, 60 * static_cast<float>(Clock::DeltaTime()));
    Owner()->SetRotation(glm::slerp(Owner()->Rotation(), RotationOfDevice(), share));
}

// --- location and north ---

void ArSkyMode::CleanLocationService()
{
    Tasks::Kill(locationTag);
    LocationService::Current().Stop();
}

Task ArSkyMode::_startCheckLocationService()
{
    using Status = LocationService::Status;
    LocationService& service = LocationService::Current();
    if (!service.isEnabledByUser)
        co_return;

    service.Start();
    int secondsLeft = 10;
    for (; service.CurrentStatus() == Status::Initializing && secondsLeft > 0; --secondsLeft)
        co_await Seconds(1);
    if (secondsLeft == 0)
    {
        MyDebug::Log("_StartCheckLocationService Timed out");
        co_return;
    }
    if (service.CurrentStatus() == Status::Failed)
    {
        MyDebug::Log("_StartCheckLocationService Unable to determine device location");
        co_return;
    }

    const auto [latitude, longitude] = service.LastPlace();
    service.Stop();
    _lastLatitude = latitude;
    _lastLongitude = longitude;
    PPManager::SetCachedLatitudeLongitude(latitude, longitude);
    co_await _startCheckNorth();
}

// Returns the direction of north in the scene, in degrees clockwise from the z axis. The compass reports the magnetic field in the device's
// local space, so the field must be rotated by Attitude() first.
float ArSkyMode::NorthOfDevice() const
{
    const MotionSensors& device = MotionSensors::Current();
    const Vector3 field = device.Attitude() * device.MagneticField();
    return _cameraBase + AngleOnGround(field.x, field.y) - _deviceBase;
}

// Finds north by averaging ten compass readings, because they fluctuate. They are averaged as vectors, so that the mean of 350 and 10
// degrees is 0, not 180.
Task ArSkyMode::_startCheckNorth()
{
    constexpr int readingsNeeded = 10;
    Vector2 sum(0);
    _northOffsetAngleY = 0;
    RotateCeletitialWithLocation();
    for (int readings = 0; readings < readingsNeeded; co_await NextFrame())
    {
        if (MotionSensors::Current().compassAccuracy < 0)
            continue;
        const float north = glm::radians(NorthOfDevice());
        sum += Vector2(std::sin(north), std::cos(north));
        _northOffsetAngleY = AngleOnGround(sum.x, sum.y);
        RotateCeletitialWithLocation();
        ++readings;
    }
}

void ArSkyMode::RotateCeletitialWithLocation()
{
    if (CelestialSphereController* sky = CelestialSphereController::instance.Get())
        sky->Follow(_lastLatitude, _lastLongitude, _northOffsetAngleY);
}
