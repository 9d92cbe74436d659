#include "game/GameTest.h"
#include "game/backend/ResData.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"
#include "game/sky/ConstellationManager.h"
#include "game/sky/ConstellationRules.h"

namespace
{
class SkyVisitTest : public GardenGameTest
{
protected:
    SkyVisitTest()
    {
        Save().IsTutorial = false;
        Save().Star = 300;
    }

    static SaveUserInfo& Save() { return GameData::instance->SaveUserInfo; }

    void WaitForTheSky()
    {
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        Advance(1);
    }
};
}

TEST_F(SkyVisitTest, AFigureIsOpenedShowsItselfAndLeadsToItsLab)
{
    ConstellationManager& sky = *ConstellationManager::Instance();
    const bool hasLines = sky.isLineVisible;
    Tap("constellationButton");
    WaitFor("PopupConstellationManager");
    Advance(1);
    Tap("openButtonObj");
    EXPECT_EQ(Save().Star, 0);
    EXPECT_TRUE(MyCinematicManager::IsRunning());
    WaitForTheSky();
    EXPECT_EQ(sky.filterConstellationIdType, ConstellationIdType::None);
    EXPECT_EQ(sky.isLineVisible, hasLines);
    EXPECT_NE(sky.GetConstellationObject("Aqr", true), nullptr);

    WaitFor("PopupConstellationDesc");
    Advance(1);
    Back();
    WaitFor("PopupConstellationLab");
    Advance(1);
    Save().GotAreaList[0].Level = 2;
    Advance(1.1);
    Tap("levelUpButtonObj");
    EXPECT_EQ(ConstellationRules::LabLevel("Aqr"), 1);
}

TEST_F(SkyVisitTest, TheLastStepKeepsItsGiftsWhenTheGameEndsDuringTheSequence)
{
    Save().GotAreaList[0].Level = 46;
    Save().GotConstellationList[0].IsOpen = true;
    Save().ConstellationLabList = {{"Aqr", 19}};
    const int gems = Save().Cash;
    Tap("constellationButton");
    Advance(1);
    Tap("Aquarius");
    Advance(1);
    Tap("levelUpButtonObj");
    Advance(3);
    EXPECT_TRUE(MyCinematicManager::IsRunning());
    Quit();
    Start();
    EXPECT_EQ(Save().Cash, gems + 100);
    EXPECT_EQ(ConstellationRules::LabLevel("Aqr"), 20);
}

TEST_F(SkyVisitTest, TheStarsSpeakOnceADayAndInEnglishToo)
{
    Save().IsHoroscopeOpen = true;
    PPManager::SetOptionLanguage("German");
    Texts::SetLanguage("German");
    PPManager::SetHoroscopeConstellation("Leo");
    Tap("constellationButton");
    Advance(1);
    Tap("horoscopeButton");
    WaitFor("PopupSimpleHoroscope");
    const std::vector<HoroscopeData> texts = PPManager::GetMyHoroscope();
    ASSERT_EQ(texts.size(), 2u);
    EXPECT_NE(texts[0].luck, texts[1].luck);
    EXPECT_NE(texts[0].luck, "");
}
