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
constexpr double wayBack = 1;    // seconds

// From y over x, as on a map
float AngleOnGround(float x, float y)
{
    return x == 0 && y == 0 ? 0 : glm::degrees(std::atan2(x, y));
}

// How the figures are shown: all of them with their pictures, or the player's own.
void ShowWholeSky(bool isWhole)
{
    if (ConstellationManager* figures = ConstellationManager::Instance())
    {
        figures->SetArtInContellation(isWhole);
        figures->ChangeViewConstellations(isWhole ? CameraMode::Constellation : CameraMode::None);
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
    auto* moves = GetComponent<CameraTransitions>();
    _backedUp = moves->Destination();
    moves->Cancel();    // whoever waited for it hears so
    Owner()->SetLocalPosition(_backedUp.LocalPosition);
    camera.ResetAllRemainingValues();
    camera.EndObservation();

    MotionSensors::Current().Enable();
    TakeCalibration();
    ShowWholeSky(true);
    if (CelestialSphereController* sky = CelestialSphereController::instance.Get())
        sky->MoveTo(Owner()->Position(), wayBack);    // a star stands in the same direction from everywhere on the Earth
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
        sky->MoveTo(Vector3(0), wayBack);
        sky->ReturnToTonight();
    }
    SoundManager::instance->PlayBgm(BgmType::bgm_main);

    const bool isPaused = std::exchange(camera.IsPauseInput, true);
    camera.MoveMainCameraTransform(_backedUp.LocalPosition, CloseUp::Angles, _backedUp.FieldOfView, wayBack,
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
    _calibration = AngleOnGround(device.x, device.y);
    _cameraBase = AngleOnGround(camera.x, camera.z);
}

// The device counts z up and right-handed, the garden y up and left-handed.
Quaternion ArSkyMode::LookOfDevice() const
{
    const Quaternion upright = glm::angleAxis(glm::radians(-_calibration), Vector3(0, 0, 1)) * FromAngles({90, 0, 0});
    const Quaternion turned = glm::inverse(upright) * MotionSensors::Current().Attitude();
    return FromAngles({0, _cameraBase, 0}) * Quaternion(-turned.w, turned.x, turned.y, -turned.z);
}

void ArSkyMode::Follow()
{
    const float share = 1 - std::pow(1 - lowPassFilterFactor, 60 * static_cast<float>(Clock::DeltaTime()));
    Owner()->SetRotation(glm::slerp(Owner()->Rotation(), LookOfDevice(), share));
}

// --- where it is, and where north is ---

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

// In the garden, however the device is held. Its compass tells the field in its own axes.
float ArSkyMode::NorthOfDevice() const
{
    const MotionSensors& device = MotionSensors::Current();
    const Vector3 field = device.Attitude() * device.MagneticField();
    return _cameraBase + AngleOnGround(field.x, field.y) - _calibration;
}

// A compass trembles, so north is the mean of ten readings, as directions: between 350 and 10 degrees it is 0.
Task ArSkyMode::_startCheckNorth()
{
    constexpr int enough = 10;
    Vector2 sum(0);
    _northOffsetAngleY = 0;
    RotateCeletitialWithLocation();
    for (int readings = 0; readings < enough; co_await NextFrame())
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
