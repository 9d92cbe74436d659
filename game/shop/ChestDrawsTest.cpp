#include "game/rules/RulesTest.h"
#include "game/shop/ChestDraws.h"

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
