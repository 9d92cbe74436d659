#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"
#include "game/rules/RulesTest.h"
#include "game/sky/ExplorationTutorial.h"
#include "game/sky/PlanetExplorations.h"

namespace
{
class PlanetExplorationsTest : public RulesTest
{
protected:
    PlanetExplorationsTest()
    {
        Save().GotUIAnimalList = {{.AnimalId = "Dog", .IsOpen = true, .Level = 1}};
        PPManager::SetCurrentPlanetExplorationList({});
    }

    static const PlanetExplorationInfo& First() { return PlanetExplorationTable::Instance()->GetPlanetExplorationInfo("Mercury1"); }

    static int MinutesLeft()
    {
        return static_cast<int>(std::round(
            static_cast<double>(PlanetExplorations::UnderWay("Mercury")->EndTime() - MyDeviceTime::DateTimeNow()) / TicksPerMinute));
    }

    static void MoveStart(int minutes)
    {
        auto all = PPManager::GetCurrentPlanetExplorationList();
        all[0].StartTime += minutes * TicksPerMinute;
        PPManager::SetCurrentPlanetExplorationList(all);
    }
};
}

TEST_F(PlanetExplorationsTest, AnExplorationStartsOnceAndGivesItsRewardsOnce)
{
    ASSERT_TRUE(PlanetExplorations::Start(First()));
    EXPECT_FALSE(PlanetExplorations::Start(First()));
    EXPECT_FALSE(PlanetExplorations::Take(First()));
    EXPECT_TRUE(PlanetExplorations::Shorten("Mercury"));
    EXPECT_TRUE(PlanetExplorations::Shorten("Mercury"));
    EXPECT_FALSE(PlanetExplorations::Shorten("Mercury"));
    EXPECT_EQ(MinutesLeft(), 30);
    EXPECT_NEAR(PlanetExplorations::Progress(*PlanetExplorations::UnderWay("Mercury")), 0.5, 0.01);

    MoveStart(-30);
    EXPECT_TRUE(PlanetExplorations::IsAnyBack());
    EXPECT_EQ(PlanetExplorations::Take(First())->size(), 2u);    // stars and gems, which are credited when this result is destroyed
    EXPECT_EQ(Save().Cash, 3);
    EXPECT_EQ(std::ranges::find(Save().GotUIAnimalList, "Owl", &GotUIAnimalInfo::AnimalId)->Count, 2);
    EXPECT_FALSE(PlanetExplorations::Take(First()));
}

TEST_F(PlanetExplorationsTest, AnimalsNeedTheRequiredLevel)
{
    Save().GotUIAnimalList[0].Level = 0;
    EXPECT_FALSE(PlanetExplorations::Start(First()));
}

TEST_F(PlanetExplorationsTest, SettingTheDateBackDoesNotProlongExplorations)
{
    PlanetExplorations::Start(First());
    MoveStart(60 * 24 * 30);
    EXPECT_EQ(MinutesLeft(), 60);
    PPManager::SetFreeExplorationRemainTime(MyDeviceTime::DateTimeNow() + 30 * TicksPerDay);
    EXPECT_LT(PlanetExplorations::NextFreeDraw(), MyDeviceTime::DateTimeNow() + TicksPerDay);
}

TEST_F(PlanetExplorationsTest, TheExplorationUnderWayIsAlwaysOnOffer)
{
    PlanetExplorations::Start(First());
    const PlanetExplorationTable& table = *PlanetExplorationTable::Instance();
    PPManager::SetPlanetExplorationList("Mercury", {table.GetPlanetExplorationInfo("Mercury2"), table.GetPlanetExplorationInfo("Mercury3"),
                                                    table.GetPlanetExplorationInfo("Mercury4")});
    EXPECT_EQ(PlanetExplorations::Offers("Mercury")[0].PlanetExplorationId, "Mercury1");
}

TEST_F(PlanetExplorationsTest, EachDrawChangesTheOffers)
{
    std::set<std::string> before;
    for (int draw = 0; draw < 100; ++draw)
    {
        std::set<std::string> offers;
        PlanetExplorations::DrawOffers("Mercury");
        for (const PlanetExplorationInfo& offer : PlanetExplorations::Offers("Mercury"))
            offers.insert(offer.PlanetExplorationId);
        EXPECT_NE(offers, before) << draw;
        before = offers;
    }
}

TEST_F(PlanetExplorationsTest, OneOfferIsEasyForAnAnimalThatThePlayerOwns)
{
    const PlanetExplorationTable& table = *PlanetExplorationTable::Instance();
    const std::string animal = table.GetPlanetExplorationInfo("Mars1").PlanetExplorationAnimalInfoList[0].AnimalId;
    Save().GotUIAnimalList = {{.AnimalId = animal, .IsOpen = true}};
    for (int time = 0; time < 20; ++time)
    {
        const auto offers = table.GetRandomPlanetExplorationInfoList("Mars");
        ASSERT_EQ(offers.size(), 3u);
        EXPECT_EQ(std::ranges::count(offers, "Mars1", &PlanetExplorationInfo::PlanetExplorationId), 1);
    }

    Save().IsExplorationTutorial = true;
    Save().ExplorationTutorialStep = ExplorationTutorialStep::PlanetOpenButtonTouch;
    EXPECT_EQ(table.GetRandomPlanetExplorationInfoList("Mars")[0].PlanetExplorationId, "Mercury1");
    EXPECT_TRUE(PlanetExplorationTable().GetRandomPlanetExplorationInfoList("Mars").empty());    // an empty table has no explorations
}

TEST_F(PlanetExplorationsTest, AnExplorationThatIsNoLongerInTheTableStillGivesRewards)
{
    PlanetExplorations::Start(First());
    PPManager::SetPlanetExplorationList("Mercury", {{.PlanetExplorationId = "Mercury99", .PlanetId = "Mercury"}});
    auto all = PPManager::GetCurrentPlanetExplorationList();
    all[0].Id = "Mercury98";
    PPManager::SetCurrentPlanetExplorationList(all);
    MoveStart(-60);

    const std::vector<PlanetExplorationInfo> offers = PlanetExplorations::Offers("Mercury");
    EXPECT_EQ(offers.size(), 3u);
    EXPECT_TRUE(PlanetExplorations::Take(offers[0]));
}

TEST_F(PlanetExplorationsTest, TheTutorialPaysForTheFirstPlanetAndLeadsToItsExplorations)
{
    Save().IsExplorationTutorial = true;
    ExplorationTutorial::Begin();
    EXPECT_TRUE(ExplorationTutorial::IsAt(ExplorationTutorialStep::ExplorationReady));    // no lab has unlocked a planet yet

    Save().GotPlanetList = {{.Id = "Mercury"}};
    ExplorationTutorial::Begin();
    ExplorationTutorial::OnPlanetListOpened();
    EXPECT_EQ(Save().Star, 2e9);
    ExplorationTutorial::OnPlanetOpened("Mercury");
    EXPECT_TRUE(ExplorationTutorial::IsAt(ExplorationTutorialStep::ExplorationButtonTouch));
}
