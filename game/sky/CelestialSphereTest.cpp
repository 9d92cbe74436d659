#include "game/sky/Astronomy.h"
#include "game/sky/MoonPhase.h"
#include "game/sky/SkyTest.h"

namespace
{
void ExpectNear(Vector3 direction, Vector3 expected)
{
    EXPECT_LT(glm::distance(direction, expected), 1e-3f) << direction.x << ' ' << direction.y << ' ' << direction.z;
}

class CelestialSphereTest : public SkyTest
{
protected:
    // Where a star of the sky's frame stands over a place at which a right ascension is just in the south.
    Vector3 Over(float latitude, float meridian, float offset, Vector3 star)
    {
        const double sidereal = Astronomy::SiderealTime(MoonPhase::DateToJD(Clock::UtcNow())) * 15;
        sky->SetRotate(latitude, static_cast<float>(meridian - sidereal), offset);
        return sky->Owner()->Rotation() * star;
    }

    float AngleToView(const Object& target) const
    {
        return glm::degrees(glm::acos(std::min(1.0f, glm::dot(camera->Forward(), glm::normalize(target.Position() - camera->Position())))));
    }
};
}

TEST_F(CelestialSphereTest, ShowsTheSkyOfAPlace)
{
    const Vector3 pole(0, 1, 0);
    const Vector3 sixHours(1, 0, 0);
    ExpectNear(Over(0, 90, 0, sixHours), {0, 1, 0});
    ExpectNear(Over(37.5f, 0, 0, pole), {0, 0.6088f, 0.7934f});
    ExpectNear(Over(37.5f, 0, 0, sixHours), {1, 0, 0});    // rises in the east
    ExpectNear(Over(0, 0, 90, pole), {1, 0, 0});
    ExpectNear(Over(90, 123, 0, pole), {0, 1, 0});
    ExpectNear(Over(-33.9f, 0, 0, pole), {0, -0.5577f, 0.83f});
    ExpectNear(Over(50, 180, 0, sixHours), Over(50, -180, 0, sixHours));
}

TEST_F(CelestialSphereTest, KeepsThePlayersPlaceToItself)
{
    std::string log;
    MyDebug::Listen([&](MyDebug::Level, std::string_view message) { log += message; });
    sky->SetRotate(48.1371f, 11.5754f, 0);
    EXPECT_EQ(log.find("48.1"), log.npos);
    EXPECT_EQ(log.find("11.5"), log.npos);
}

// Orion's red shoulder is upper left and his bright foot lower right; mirrored it would be the other way round.
TEST_F(CelestialSphereTest, ShowsOrionAsHeStandsInTheSouth)
{
    Clock::SetSimulatedUtc(DateTime{2026, 12, 24, 23, 20}.ToTicks());
    sky->ShowTonight();
    const auto onScreen = [&](int star)
    { return camera->GetComponent<Camera>()->ToView(sky->Owner()->ToWorld(sky->Stars().GetStarInfo(star).position * 500.0f)); };
    const Vector3 betelgeuse = onScreen(27989);
    const Vector3 rigel = onScreen(24436);
    EXPECT_GT(betelgeuse.z, 0);
    EXPECT_LT(betelgeuse.x, rigel.x - 0.1f);
    EXPECT_GT(betelgeuse.y, rigel.y + 0.1f);
}

TEST_F(CelestialSphereTest, FindsAFigureAtAnyFrameLength)
{
    manager->AddHaveConstellation("Aqr");
    const Object& figure = *manager->GetConstellationTransform("Aqr");
    for (const double frame : {1 / 144.0, 1 / 60.0, 1 / 5.0, 2.0})
    {
        camera->LookAt(-figure.Position());    // it is just behind the viewer
        sky->SearchRotate("Aqr", SearchObjectHeightType::Middle);
        for (double time = 0; time < 6; time += frame)
            World::Frame(frame);
        EXPECT_LT(AngleToView(figure), 0.3f) << frame;
    }

    camera->LookAt({0, 100, -100});
    sky->SearchRotateImmediate("Aqr", SearchObjectHeightType::Top);
    Advance(0.1);
    const Vector3 raised = camera->Position() + Vector3(0, 200, 0);
    EXPECT_GT(glm::dot(camera->Forward(), glm::normalize(figure.Position() - raised)), 0.9999f);
}

TEST_F(CelestialSphereTest, TurnsSlowlyUntilASearchBegins)
{
    const auto turned = [&](double seconds)
    {
        const Vector3 before = sky->Owner()->Rotation() * Vector3(1, 0, 0);
        Advance(seconds);
        return glm::degrees(2 * std::asin(glm::distance(before, sky->Owner()->Rotation() * Vector3(1, 0, 0)) / 2));
    };
    sky->EnableAutoRotate(1);
    sky->EnableAutoRotate(50);
    EXPECT_NEAR(turned(10), 10, 0.1);
    sky->StopRotate();
    EXPECT_NEAR(turned(10), 10, 0.1);

    sky->SearchRotate("Aqr", SearchObjectHeightType::Middle);    // not opened: nothing happens
    EXPECT_NEAR(turned(10), 10, 0.1);
    manager->AddHaveConstellation("Aqr");
    sky->SearchRotate("Aqr", SearchObjectHeightType::Middle);
    sky->StopRotate();
    EXPECT_NEAR(turned(10), 0, 0.1);
}
