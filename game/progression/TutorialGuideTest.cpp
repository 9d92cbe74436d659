#include "game/GameTest.h"
#include "game/core/GameData.h"
#include "game/progression/TutorialGuide.h"

namespace
{
class TutorialGuideTest : public GardenGameTest
{
protected:
    static SaveUserInfo& Save() { return GameData::instance->SaveUserInfo; }

    static bool IsLeading() { return FindObject("mask")->GetComponent<TutorialMask>()->alpha > 0; }
};
}

TEST_F(TutorialGuideTest, LeadsToTheFirstHeartUntilItIsTouched)
{
    WaitUntil(IsLeading);
    EXPECT_EQ(Save().TutorialStep, TutorialStep::HumanHeartTouch);
    Tap("HumanBillboardUI");
    EXPECT_EQ(Save().TutorialStep, TutorialStep::AnimalMenuTouch);
    Advance(1);
    EXPECT_FALSE(IsLeading());
    Advance(20);    // when it is back
    EXPECT_FALSE(IsLeading());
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
