#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"
#include "game/rules/RulesTest.h"
#include "game/shop/FreeChests.h"
#include "game/shop/MaterialSales.h"
#include "game/shop/RecipeSales.h"
#include "game/shop/TimeGoods.h"
#include "game/tables/constants/ShopConstants.h"

namespace
{
class GoodsTest : public RulesTest
{
protected:
    static void ShiftClock(Ticks offset) { MyDeviceTime::SetServerTime(MyDeviceTime::DateTimeNow() + offset); }
};
}

TEST_F(GoodsTest, SettingTheClockBackDoesNotDelayTheNextFreeChest)
{
    FreeChests::Claim(ChestType::NormalChest);
    EXPECT_FALSE(FreeChests::IsReady(ChestType::NormalChest));
    ShiftClock(-90 * TicksPerDay);
    const Ticks wait = ShopConstants::Instance()->FreeNormalChestCoolTime * TicksPerMinute;
    EXPECT_FALSE(FreeChests::IsReady(ChestType::NormalChest));
    ShiftClock(wait);
    EXPECT_TRUE(FreeChests::IsReady(ChestType::NormalChest));
}

TEST_F(GoodsTest, TimeGoodsUseATicketBeforeGemsAndAreNotSoldWithoutIncome)
{
    Save().Cash = 1000;
    Save().TimeShop1 = 1;
    EXPECT_FALSE(TimeGoods::Use(1));    // the player has no income yet, so an hour of it is worth nothing
    EXPECT_EQ(Save().TimeShop1, 1);

    GotHumanInfo& human = Save().GotHumanList.emplace_back();
    human.Id = "HumanCat1";
    human.IsOpen = true;
    human.Level = 5;
    ASSERT_GT(TimeGoods::Worth(1), 0);
    EXPECT_EQ(TimeGoods::Use(1), TimeGoods::Worth(1));
    EXPECT_EQ(Save().TimeShop1, 0);
    EXPECT_EQ(Save().Cash, 1000);
    EXPECT_TRUE(TimeGoods::Use(1));
    EXPECT_EQ(Save().Cash, 1000 - TimeGoods::Info(1).Use);
    Save().Cash = 0;
    EXPECT_FALSE(TimeGoods::Use(1));
}

TEST_F(GoodsTest, TheRecipeOnOfferIsOneThatThePlayerDoesNotKnow)
{
    Save().Cash = 100'000;
    const auto offer = RecipeSales::Offer();
    ASSERT_TRUE(offer);
    Save().GotRecipeList.push_back(offer->RewardInfo.RewardValue);    // as if the player had found the recipe elsewhere
    EXPECT_NE(RecipeSales::Offer()->EventChestRewardId, offer->EventChestRewardId);
    PPManager::SetLastFixedRecipe("of another version");
    EXPECT_TRUE(RecipeSales::Offer());

    while (RecipeSales::TakeRandom())
        Save().Cash = 100'000;
    EXPECT_EQ(Save().Cash, 100'000);    // the player now knows every recipe, so the last attempt cost nothing
    EXPECT_FALSE(RecipeSales::Offer());
    EXPECT_FALSE(RecipeSales::TakeOffer());
}

TEST_F(GoodsTest, OnlyRecipesThatThePlayerDoesNotKnowAreDrawn)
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

TEST_F(GoodsTest, EachMaterialOfAnOfferIsSoldOnce)
{
    Save().Cash = 1000;
    const MaterialShopInfo first = MaterialSales::CurrentOffer().materials[0];
    EXPECT_TRUE(MaterialSales::Take(0));
    EXPECT_EQ(Save().Cash, 1000 - MaterialSales::PriceOf(first));
    EXPECT_FALSE(MaterialSales::Take(0));
    EXPECT_TRUE(MaterialSales::CurrentOffer().IsTaken(0));

    const Ticks end = MaterialSales::EndOfOffer();
    const int adsLeft = MaterialSales::AdsLeft();
    MaterialSales::Refresh();
    EXPECT_FALSE(MaterialSales::CurrentOffer().IsTaken(0));
    EXPECT_EQ(MaterialSales::EndOfOffer(), end);
    EXPECT_EQ(MaterialSales::AdsLeft(), adsLeft - 1);

    EXPECT_TRUE(MaterialSales::Take(1));
    PPManager::SetCurrentMaterialShopList({first});    // a damaged offer: one material instead of six
    EXPECT_EQ(MaterialSales::CurrentOffer().materials.size(), 6u);
    ShiftClock(TicksPerDay);
    EXPECT_FALSE(MaterialSales::CurrentOffer().IsTaken(1));
}

TEST_F(GoodsTest, TheMaterialShopHasAnOfferForEachSlot)
{
    const std::vector<MaterialShopInfo> offers = MaterialShopTable::Instance()->GetMaterialShopInfoList();
    for (int slot = 1; slot <= MaterialShopTable::SlotCount; ++slot)
        EXPECT_EQ(offers[slot - 1].Slot, slot);
    EXPECT_EQ(MaterialShopTable().GetMaterialShopInfoList().size(), 6u);    // an empty table still returns six offers, all empty
}
