#include "engine/input/Input.h"
#include "engine/layout/Scenes.h"
#include "engine/render/Atmosphere.h"
#include "game/GameTest.h"
#include "game/camera/MyCameraController.h"
#include "game/core/ActorHold.h"

namespace
{
class CinematicTest : public GardenGameTest
{
protected:
    static MyCameraController& Rig() { return *MyCameraController::instance; }

    // Checks that the player has full control again, and that the cinematic has undone all its changes.
    static void ExpectPlayerControl(const std::string& when)
    {
        EXPECT_FALSE(MyCinematicManager::IsRunning()) << when;
        EXPECT_FALSE(Rig().IsPauseInput) << when;
        EXPECT_EQ(Rig().CurrentCameraMode(), CameraMode::Default) << when;
        EXPECT_EQ(Rig().Owner()->Parent(), FindObject("UI Root")->Parent()) << when;
        EXPECT_FALSE(ActorHold::IsHeld(FindObject("HumanCat1"))) << when;
        EXPECT_EQ(FindObject("UI Root")->GetComponent<Widget>()->alpha, 1) << when;
        EXPECT_TRUE(FindObject("HumanBillboardUI")) << when;
    }

    // The skippable part of the cinematic
    static Task Steps()
    {
        for (int step = 0; step < 3; ++step)
            co_await Seconds(0.5);
    }

    static Task Show(Ref<Object> cat)
    {
        const MyCinematicManager::Running running;
        if (!running)
            co_return;
        const ActorHold hold(cat.Get());
        MyCinematicManager& manager = *MyCinematicManager::instance;
        co_await manager.CoEnterCinematicMode(cat);
        co_await manager.CoPlay(Steps(), "Test");
        co_await manager.CoExitCinematicMode();
    }
};
}

TEST_F(CinematicTest, ASkipAtAnyStepReturnsControlToThePlayer)
{
    const Vector3 place = Rig().Owner()->Position();
    const Ref<Object> cat(FindObject("HumanCat1"));
    for (double skip = 0; skip < 4; skip += 0.5)
    {
        const std::string when = "skipped after " + std::to_string(skip);
        ::Run(Show(cat));
        ::Run(Show(cat));    // ends at once: only one cinematic runs at a time
        Advance(skip);
        MyCinematicManager::instance->SkipCinematicPlay();
        WaitUntil([] { return !MyCinematicManager::IsRunning(); }, 5);
        ExpectPlayerControl(when);
        EXPECT_LT(glm::distance(Rig().Owner()->Position(), place), 0.001f) << when;
        EXPECT_FALSE(Sees("cinematicSkipObj")) << when;
    }
}

TEST_F(CinematicTest, EachStartEndsWithTheUsualLightAndFullControl)
{
    ExpectPlayerControl("after the first start");
    EXPECT_EQ(Atmosphere::Current()->exposure, 0);
    const Vector3 place = Rig().Owner()->Position();

    Quit();
    Start();
    Advance(0.1);
    EXPECT_EQ(MyCinematicManager::instance->cinematicType, CinematicType::SkyStart);
    EXPECT_LT(Atmosphere::Current()->exposure, -5);
    EXPECT_THROW(Tap("areaButton"), std::runtime_error);    // invisible buttons can't be pressed
    Back();
    EXPECT_FALSE(Sees("PopupMsgBox"));
    Advance(1.5);
    EXPECT_TRUE(Rig().IsPauseInput);    // even after the camera has arrived

    WaitUntil([] { return !MyCinematicManager::IsRunning() && !Rig().IsMoving(); });
    ExpectPlayerControl("after the second start");
    EXPECT_GT(Rig().Owner()->Position().y, 29);    // high enough to show the whole island
    Input::Post({.phase = Touch::Phase::Began, .position = {540, 400}});
    Input::Post({.phase = Touch::Phase::Ended, .position = {540, 400}});
    Advance(1.5);
    EXPECT_LT(glm::distance(Rig().Owner()->Position(), place), 0.001f);
}

TEST_F(CinematicTest, ReloadingTheSceneDuringTheOpeningReturnsControlToThePlayer)
{
    for (const double moment : {0.5, 2.0, 5.0, 9.0})
    {
        Quit();
        Start();
        Advance(moment);
        Scenes::Load("scStars");    // reloads the same scene
        Advance(0.5);
    }
    WaitUntil([] { return !MyCinematicManager::IsRunning() && !Rig().IsMoving(); });
    ExpectPlayerControl("after the last reload");
}
