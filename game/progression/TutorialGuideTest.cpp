#include "engine/input/Input.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/GameTest.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"
#include "game/progression/TutorialGuide.h"

namespace
{
class TutorialGuideTest : public GardenGameTest
{
protected:
    TutorialGuideTest() { Save().IsTutorial = Save().IsShopTutorial = true; }

    static bool IsLeading() { return FindObject("mask")->GetComponent<TutorialMask>()->alpha > 0; }

    // Touches what the guide shows, wherever that is, as a new player does.
    void FollowUntil(TutorialStep goal)
    {
        for (int touches = 0; Save().TutorialStep < goal && touches < 60; ++touches)
        {
            for (int seconds = 0; !IsWaiting() && seconds < 30; ++seconds)
                Advance(1);
            if (!IsWaiting())    // something is told, and waits to be closed
            {
                Back();
                continue;
            }
            const Vector2 place = Canvas::ToScreen(FindObject("mask")->GetComponent<TutorialMask>()->hole);
            Input::Post({.phase = Touch::Phase::Began, .position = place});
            Advance(0.05);
            Input::Post({.phase = Touch::Phase::Ended, .position = place});
            Advance(1);
        }
        EXPECT_GE(Save().TutorialStep, goal);
    }

    static bool IsWaiting() { return FindObject("mask")->GetComponent<TutorialMask>()->alpha >= 1; }
};
}

TEST_F(TutorialGuideTest, LeadsToTheFirstHeartUntilItIsTouched)
{
    WaitUntil(IsLeading);
    for (int second = 0; second < 60; ++second)    // it doesn't go by itself
    {
        Advance(1);
        EXPECT_TRUE(IsWaiting());
    }
    EXPECT_EQ(Save().TutorialStep, TutorialStep::HumanHeartTouch);
    Tap("HumanBillboardUI");
    EXPECT_EQ(Save().TutorialStep, TutorialStep::AnimalMenuTouch);
    FollowUntil(TutorialStep::AnimalMenuListTouch);
}

TEST_F(TutorialGuideTest, TheFirstHeartOfASecondGardenIsSeenFromNearby)
{
    GameData::instance->SaveGarden();
    PPManager::SetIsAppFirstRun(true);    // as after signing out
    Quit();
    Start();
    WaitUntil(IsWaiting, 60);
    EXPECT_GT(Camera::Main()->Owner()->Position().z, -30);
}

TEST_F(TutorialGuideTest, OnlyTheFirstFigureSaysThanks)
{
    Save().Heart = 0;
    Save().GotConstellationList = {{.Id = "Aqr", .IsOpen = true}};
    TutorialGuide::Reached(TutorialMoment::ConstellationOpened);
    EXPECT_EQ(Save().Heart, 2500);
    Save().GotConstellationList.push_back({.Id = "Psc", .IsOpen = true});
    TutorialGuide::Reached(TutorialMoment::ConstellationOpened);
    EXPECT_EQ(Save().Heart, 2500);
}

TEST_F(TutorialGuideTest, LeadsFromTheFirstHeartToTheFirstWish)
{
    FollowUntil(TutorialStep::MissionPhotoMenuTouch);
}
