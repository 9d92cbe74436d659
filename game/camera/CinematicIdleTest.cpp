#include "game/GameTest.h"
#include "game/camera/CinematicIdle.h"
#include "game/camera/MyCameraController.h"
#include "game/camera/ObserveBox.h"

namespace
{
class CinematicIdleTest : public GardenGameTest
{
protected:
    CinematicIdleTest()
    {
        Save().IsObserveOpen = true;
        Advance(0.5);
        Tap("drawerButton");
        Advance(0.5);
        Tap("telescopeButton");
    }

    static MyCameraController& Rig() { return *MyCameraController::instance; }

    // Waits until the camera has circled a quarter of the way around the object with this name.
    void WaitForCloseUp(std::string_view target)
    {
        WaitUntil([&] { return Rig().Owner()->Parent() == Rig().OrbitPivot() && Rig().GetCameraOrbitTargetName() == target; }, 120);
        WaitUntil([&] { return Rig().OrbitPivot()->LocalAngles().y > 90; }, 60);
    }
};
}

TEST_F(CinematicIdleTest, ShowsOneTargetAfterAnotherWhileTheGameGoesOn)
{
    const double hearts = Save().Heart, stars = Save().Star;
    WaitForCloseUp("Telescope");
    FindObject("Telescope")->SetActive(false);    // the tour moves on when its target disappears
    Advance(1);
    EXPECT_NE(Rig().Owner()->Parent(), Rig().OrbitPivot());
    WaitForCloseUp("Step0");
    Advance(60);
    EXPECT_GT(Save().Heart, hearts);
    EXPECT_GT(Save().Star, stars);
}

TEST_F(CinematicIdleTest, ATapShowsHowToStopAndADoubleTapStops)
{
    Advance(10);
    EXPECT_FALSE(Sees("UIMenu/Observe_Hint"));
    Tap("ObserveBox");
    WaitFor("UIMenu/Observe_Hint", 2);
    Advance(6);
    EXPECT_FALSE(Sees("UIMenu/Observe_Hint"));

    Tap("ObserveBox");
    Tap("ObserveBox");
    Advance(1.5);
    EXPECT_FALSE(ObserveBox::instance);
    EXPECT_TRUE(CinematicIdle::instance->IsDoneIdleMode());
    EXPECT_EQ(Rig().CurrentCameraMode(), CameraMode::Default);

    Tap("drawerButton");
    Advance(0.5);
    Tap("telescopeButton");
    Advance(1);
    Back();
    Advance(1.5);
    Tap("areaButton");
    WaitFor("PopupAreaManager");
}

TEST_F(CinematicIdleTest, TheHintHasAButtonForArMode)
{
    Advance(1.5);
    Tap("arModeButtonObj");
    WaitFor("UICommon/BTN_Ok");    // the popup that explains why the game asks for the device's location
    Tap("UICommon/BTN_Ok");
    WaitUntil([] { return Rig().IsARModeOn; });
    EXPECT_EQ(Rig().GetCameraOrbitTargetName(), "Telescope");
    Back();
    Advance(2);
    EXPECT_FALSE(Rig().IsARModeOn);
    EXPECT_EQ(Rig().CurrentCameraMode(), CameraMode::Default);
}
