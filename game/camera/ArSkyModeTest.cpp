#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/device/LocationService.h"
#include "engine/device/MotionSensors.h"
#include "engine/input/Input.h"
#include "game/GameTest.h"
#include "game/astronomy/Astronomy.h"
#include "game/camera/CloseUp.h"
#include "game/camera/MyCameraController.h"
#include "game/core/MoonPhase.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"
#include "game/ui/MessageTicker.h"

namespace
{
class ArSkyModeTest : public GardenGameTest
{
protected:
    ArSkyModeTest()
    {
        camera.SetCameraMode(CameraMode::TPS, FindObject("HumanCat1"));
        Advance(1.5);
    }

    // Returns the angle between a rotation and the sky's current rotation, in degrees.
    float AwayFrom(Quaternion rotation) const
    {
        return glm::degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(rotation, sky.Owner()->Rotation())))));
    }

    MyCameraController& camera = *MyCameraController::instance;
    CelestialSphereController& sky = *CelestialSphereController::instance;
    MotionSensors& device = MotionSensors::Current();
    LocationService& location = LocationService::Current();
};
}

// A star that the device points at appears in the middle of the screen, and the horizon is level. The test calculates the star's direction
// with the standard astronomical formulas.
TEST_F(ArSkyModeTest, ShowsTheStarThatTheDevicePointsAt)
{
    const int sirius = 32349;    // its number in the Hipparcos catalogue
    for (const char* city : {"Europe/Berlin", "Asia/Seoul", "Australia/Sydney", "America/Santiago"})
    {
        Device::Current().timeZone = city;
        device.compassError = 10;
        camera.SetARMode(true, false);
        device.heading += 70;    // the player turns while AR mode searches for north
        device.pitch = 40;
        for (int frame = 0; frame < 6 * FramesPerSecond; ++frame)
        {
            device.compassError = frame % 2 ? 10 : -10;    // the reading swings from one side of the true heading to the other
            Advance(1.0 / FramesPerSecond);
        }

        const Vector3 star = glm::normalize(sky.Stars().GetStarInfo(sirius).position);
        const auto [latitude, longitude] = LocationService::Guess();
        const float north = glm::radians(latitude), declination = std::asin(star.y), rightAscension = std::atan2(star.x, -star.z);
        const double sidereal = Astronomy::SiderealTime(MoonPhase::DateToJD(Clock::UtcNow())) * 15 + longitude;
        const float hour = glm::radians(static_cast<float>(std::remainder(sidereal, 360))) - rightAscension;
        const float height = std::asin(std::sin(north) * std::sin(declination) + std::cos(north) * std::cos(declination) * std::cos(hour));
        const float south = std::atan2(std::sin(hour), std::cos(hour) * std::sin(north) - std::tan(declination) * std::cos(north));

        device.heading = 180 + glm::degrees(south);
        device.pitch = glm::degrees(height);
        Advance(2);
        const Vector3 seen = glm::normalize(sky.Owner()->ToWorld(star * CelestialSphereController::Radius) - camera.Owner()->Position());
        EXPECT_LT(glm::distance(seen, camera.Owner()->Forward()), 0.005f) << city;    // 0.3 degrees
        EXPECT_NEAR(camera.Owner()->Right().y, 0, 1e-3f) << city;
        camera.SetARMode(false, false);
        Advance(1.5);
    }
}

// On a desktop, the device is simulated: the player turns it by dragging or with the arrow keys.
TEST_F(ArSkyModeTest, AStarStaysUnderTheFingerThatDragsIt)
{
    camera.SetARMode(true, false);
    Advance(4);
    const auto under = [&](Vector2 point) { return glm::normalize(camera.GetComponent<Camera>()->RayThrough(point).direction); };
    const Vector2 from(700, 1300), to(420, 1050);
    const Vector3 star = under(from);
    const auto touch = [](Touch::Phase phase, Vector2 point)
    {
        Input::Post({.phase = phase, .position = point});
        App::Frame(1.0 / FramesPerSecond);
    };
    touch(Touch::Phase::Began, from);
    for (int step = 1; step <= 20; ++step)
        touch(Touch::Phase::Moved, glm::mix(from, to, static_cast<float>(step) / 20));
    touch(Touch::Phase::Ended, to);
    Advance(2);
    EXPECT_LT(glm::distance(under(to), star), 0.06f);

    const float heading = device.heading, pitch = device.pitch;
    Input::PostHold(Key::Right, true);
    Input::PostHold(Key::Down, true);
    Advance(0.5);
    Input::PostHold(Key::Right, false);
    Input::PostHold(Key::Down, false);
    Advance(0.5);
    EXPECT_NEAR(device.heading, heading + 20, 2);
    EXPECT_NEAR(device.pitch, pitch - 20, 2);
}

TEST_F(ArSkyModeTest, StaysOffWithoutAGyroscope)
{
    device.hasGyroscope = false;
    camera.SetARMode(true, false);
    EXPECT_FALSE(camera.IsARModeOn);
    Advance(0.5);
    EXPECT_TRUE(Sees(Text("NoticeTicker/ARMode2")));
}

// Without a location, the sky doesn't turn to match the real one, but the player can still look around. AR mode ignores a location that is
// found more than nine seconds after the start.
TEST_F(ArSkyModeTest, GivesUpOnTheLocationInTheTenthSecond)
{
    struct Case
    {
        double timeToFind;
        bool canFind, isEnabled, isFound;
    };

    for (const Case& c :
         {Case{8.5, true, true, true}, Case{9.5, true, true, false}, Case{0, false, true, false}, Case{0, true, false, false}})
    {
        location.timeToFind = c.timeToFind;
        location.canFind = c.canFind;
        location.isEnabledByUser = c.isEnabled;
        sky.DisableAutoRotate();
        const Quaternion before = sky.Owner()->Rotation();
        camera.SetARMode(true, false);
        Advance(12);
        EXPECT_EQ(AwayFrom(before) > 5, c.isFound) << c.timeToFind;
        EXPECT_TRUE(camera.IsARModeOn);
        camera.SetARMode(false, false);
        Advance(10);
    }
}

TEST_F(ArSkyModeTest, RestoresTheCameraAndTheSkyAtTheEnd)
{
    camera.OrbitPivot()->SetLocalAngles({0, 40, 0});    // as if the player had dragged the camera around its target
    camera.ResetAllRemainingValues();
    const CamInfo before = camera.GetCurrCamInfo();
    const Quaternion tonight = sky.Owner()->Rotation();
    camera.SetARMode(true, false);
    device.heading += 100;
    device.pitch = 60;
    Advance(4);
    ASSERT_GT(AwayFrom(tonight), 5);

    camera.SetARMode(false, false);
    Advance(0.5);
    EXPECT_TRUE(camera.IsPauseInput);
    Advance(9);
    EXPECT_FALSE(camera.IsPauseInput);
    EXPECT_LT(glm::distance(camera.Owner()->LocalPosition(), before.LocalPosition), 0.01f);
    EXPECT_NEAR(camera.Owner()->LocalAngles().x, CloseUp::Angles.x, 0.01);
    EXPECT_NEAR(camera.OrbitPivot()->LocalAngles().y, 40, 0.1);
    const Quaternion returned = sky.Owner()->Rotation();
    sky.ShowTonight();
    EXPECT_LT(AwayFrom(returned), 1);
    EXPECT_EQ(sky.Owner()->Position(), Vector3(0));
    EXPECT_FALSE(ConstellationManager::Instance()->isAllMode);

    // If the player leaves photo mode while AR mode is on, the camera goes straight back to the view that the player last chose. Input
    // stays off until the camera has arrived.
    camera.SetARMode(true, false);
    Advance(2);
    camera.SetARMode(false, true);
    camera.SetCameraMode(CameraMode::Default);
    Advance(0.9);
    EXPECT_TRUE(camera.IsPauseInput);
    Advance(0.3);
    EXPECT_FALSE(camera.IsPauseInput);
    EXPECT_EQ(camera.CurrentCameraMode(), CameraMode::Default);
    EXPECT_NEAR(camera.Owner()->LocalAngles().x, 6, 0.01);
}
