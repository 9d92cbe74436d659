#include "game/rules/RulesTest.h"
#include "game/shop/ChestDraws.h"
#include "game/tables/EventChestRewardTable.h"
#include "game/tables/MaterialShopTable.h"
#include "game/tables/PlanetExplorationTable.h"

namespace
{
class ChestDrawsTest : public RulesTest
{
protected:
    static bool Gives(const std::vector<ChestRewardInfo>& list, const std::string& value)
    {
        return std::ranges::any_of(list, [&](const ChestRewardInfo& info) { return info.RewardInfo.RewardValue.Get() == value; });
    }
};
}

TEST_F(ChestDrawsTest, ChestsContainOnlyWhatThePlayerCanUse)
{
    const ChestType premium = ChestType::PremiumChest;
    EXPECT_TRUE(Gives(ChestDraws::GetAbleList(premium), "Owl"));
    EXPECT_FALSE(Gives(ChestDraws::GetAbleList(premium), "raincoat_01_b"));    // belongs to costume 3, which chests don't contain yet
    EXPECT_FALSE(Gives(ChestDraws::GetChestRewardInfoListByCostume(), "raincoat_01_b"));

    Save().EquipSetList = {3};
    Save().GotUIAnimalList = {{.AnimalId = "Owl", .Level = 10}, {.AnimalId = "Duck", .Level = 9}};
    Save().GotHumanEquipList = {{.Id = "strawhat_01_h", .Level = 10}};
    const std::vector<ChestRewardInfo> able = ChestDraws::GetAbleList(premium);
    EXPECT_TRUE(Gives(able, "raincoat_01_b"));
    EXPECT_FALSE(Gives(able, "Owl"));
    EXPECT_TRUE(Gives(able, "Duck"));
    EXPECT_FALSE(Gives(able, "strawhat_01_h"));
}

TEST_F(ChestDrawsTest, AChestIsNotEmptyEvenIfThePlayerNeedsNothing)
{
    ASSERT_TRUE(ChestRewardTable::Instance()->ApplyContents(
        "ChestRewardId,ChestType,RewardType,RewardValue,RewardCount,SetNum\na,NormalChest,AnimalId,Owl,5,0"));
    Save().GotUIAnimalList = {{.AnimalId = "Owl", .Level = 10}};
    Save().IsFirstChest = false;
    EXPECT_EQ(ChestDraws::GetChestRewardInfo(ChestType::NormalChest).ChestRewardId, "a");
}

TEST_F(ChestDrawsTest, TheFirstChestAlwaysHasTheSameContents)
{
    Save().IsFirstChest = true;
    const std::vector<ChestRewardInfo> first = ChestDraws::GetChestRewardInfoList(ChestType::PremiumChest);
    ASSERT_EQ(first.size(), 3u);
    EXPECT_EQ(first[2].ChestRewardId, "ChestReward706");
    EXPECT_FALSE(Save().IsFirstChest);
    EXPECT_NE(ChestDraws::GetChestRewardInfo(ChestType::NormalChest).ChestRewardId, "ChestReward706");

    ASSERT_TRUE(ChestRewardTable::Instance()->ApplyContents(
        "ChestRewardId,ChestType,RewardType,RewardValue,RewardCount,SetNum\na,NormalChest,Cash,5,1,0"));
    EXPECT_TRUE(ChestDraws::GetChestRewardInfoList(ChestType::PremiumChest).empty());
    EXPECT_EQ(ChestDraws::GetChestRewardInfoByCostume().RewardInfo.RewardType, RewardType::None);
}

TEST_F(ChestDrawsTest, OnlyRecipesThatThePlayerDoesNotKnowAreDrawn)
{
    std::map<int, int> grades;
    for (int time = 0; time < 1000; ++time)
        ++grades[EventChestRewardTable::Instance()->GetRandomEventChestRewardInfo().GetGrade];
    for (const auto& [grade, chance] : {std::pair{1, 400}, {2, 300}, {3, 200}, {4, 100}})
        EXPECT_NEAR(grades[grade], chance, 60) << grade;

    while (Save().GotRecipeList.size() < EventChestRewardTable::Instance()->Rows().size())
    {
        const std::string id = EventChestRewardTable::Instance()->GetRandomEventChestRewardInfo().RewardInfo.RewardValue;
        EXPECT_EQ(std::ranges::count(Save().GotRecipeList, id), 0) << id;
        Save().GotRecipeList.push_back(id);
    }
    EXPECT_EQ(EventChestRewardTable::Instance()->GetRandomEventChestRewardInfo().EventChestRewardId, "None");
}

TEST_F(ChestDrawsTest, OneOfTheJourneysIsEasyForAnAnimalOfThePlayer)
{
    const PlanetExplorationTable& journeys = *PlanetExplorationTable::Instance();
    const std::string animal = journeys.GetPlanetExplorationInfo("Mars1").PlanetExplorationAnimalInfoList[0].AnimalId;
    Save().GotUIAnimalList = {{.AnimalId = animal, .IsOpen = true}};
    for (int time = 0; time < 20; ++time)
    {
        const auto offers = journeys.GetRandomPlanetExplorationInfoList("Mars");
        ASSERT_EQ(offers.size(), 3u);
        EXPECT_EQ(std::ranges::count(offers, "Mars1", &PlanetExplorationInfo::PlanetExplorationId), 1);
    }

    Save().IsExplorationTutorial = true;
    Save().ExplorationTutorialStep = ExplorationTutorialStep::PlanetOpenButtonTouch;
    EXPECT_EQ(journeys.GetRandomPlanetExplorationInfoList("Mars")[0].PlanetExplorationId, "Mercury1");
    EXPECT_TRUE(PlanetExplorationTable().GetRandomPlanetExplorationInfoList("Mars").empty());    // an empty table has no journeys
}

TEST_F(ChestDrawsTest, TheMaterialShopHasAnOfferForEachSlot)
{
    const std::vector<MaterialShopInfo> offers = MaterialShopTable::Instance()->GetMaterialShopInfoList();
    for (int slot = 1; slot <= MaterialShopTable::SlotCount; ++slot)
        EXPECT_EQ(offers[slot - 1].Slot, slot);
    EXPECT_EQ(MaterialShopTable().GetMaterialShopInfoList().size(), 6u);    // an empty table still returns six offers, all empty
}
