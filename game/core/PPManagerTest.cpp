#include "game/core/PPManager.h"

#include "engine/base/Content.h"
#include "engine/base/Random.h"
#include "game/GameTest.h"
#include "game/core/GameData.h"
#include "game/tables/CommonTable.h"
#include "game/tables/MaterialShopTable.h"
#include "game/tables/PlanetExplorationTable.h"

TEST_F(GameTest, OffersStayUntilTheNextDraw)
{
    WaitUntil([] { return GameData::instance && GameData::instance->isReady; });
    const auto ids = [](const std::vector<PlanetExplorationInfo>& offers)
    {
        std::vector<std::string> all;
        for (const PlanetExplorationInfo& offer : offers)
            all.push_back(offer.PlanetExplorationId);
        return all;
    };
    const std::vector<PlanetExplorationInfo> mars = PPManager::GetPlanetExplorationList("Mars");
    ASSERT_EQ(mars.size(), 3u);
    EXPECT_EQ(mars[0].PlanetId, "Mars");
    EXPECT_EQ(mars[0].RewardInfoList.size(), 3u);
    EXPECT_EQ(ids(PPManager::GetPlanetExplorationList("Mars")), ids(mars));
    EXPECT_EQ(PPManager::GetPlanetExplorationList("Venus")[0].PlanetId, "Venus");

    std::vector<MaterialShopInfo> goods = PPManager::GetCurrentMaterialShopList();
    EXPECT_EQ(goods.size(), 6u);
    goods[0].Use = -1;
    EXPECT_NE(PPManager::GetCurrentMaterialShopList()[0].Use, -1);

    PPManager::SetCurrentPlanetExplorationList({{.Id = "Mars1", .PlanetId = "Mars", .StartTime = 5, .ExplorationTime = 60, .AdCount = 2}});
    EXPECT_EQ(PPManager::GetCurrentPlanetExplorationList()[0].StartTime, 5);
}

TEST_F(GameTest, UfoBringsMoreGemsForAHighRoll)
{
    WaitUntil([] { return GameData::instance && GameData::instance->isReady; });
    CommonTable* common = CommonTable::Instance();
    common->AdCashGetRate = {50, 30, 20};
    common->InitAdCashGet = 10;
    common->IncAdCashGet = 5;
    Random::Seed(7);
    std::map<int, int> drawn;
    for (int time = 0; time < 500; ++time)
    {
        PPManager::SetADCashGet();
        ++drawn[PPManager::GetADCashGet()];
    }
    EXPECT_NEAR(drawn[10], 245, 60);
    EXPECT_NEAR(drawn[15], 150, 55);
    EXPECT_NEAR(drawn[20], 100, 50);
    EXPECT_LE(drawn[25], 25);
}

TEST_F(GameTest, DamagedTableIsReportedAndTheGameContinues)
{
    Quit();
    Content::Provide("Tables/res_data_1002", "damaged");
    Start();
    Advance(1);
    Content::ForgetProvided();
    WaitFor("AnimalTable, res_data_1002.txt is missing or damaged");
    Tap("oneButtonOk");
    EXPECT_TRUE(GameData::instance->isReady);
    EXPECT_NE(errors, "");
    errors.clear();
}
