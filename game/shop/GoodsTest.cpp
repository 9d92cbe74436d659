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
    static void SetCalendar(Ticks moved) { MyDeviceTime::SetServerTime(MyDeviceTime::DateTimeNow() + moved); }
};
}

TEST_F(GoodsTest, FreeChestsComeAgainAlsoAfterTheCalendarWasSetBack)
{
    FreeChests::Claim(ChestType::NormalChest);
    EXPECT_FALSE(FreeChests::IsReady(ChestType::NormalChest));
    SetCalendar(-90 * TicksPerDay);
    const Ticks wait = ShopConstants::Instance()->FreeNormalChestCoolTime * TicksPerMinute;
    EXPECT_FALSE(FreeChests::IsReady(ChestType::NormalChest));
    SetCalendar(wait);
    EXPECT_TRUE(FreeChests::IsReady(ChestType::NormalChest));
}

TEST_F(GoodsTest, HoursTakeATicketBeforeGemsAndNothingForNothing)
{
    Save().Cash = 1000;
    Save().TimeShop1 = 1;
    EXPECT_FALSE(TimeGoods::Use(1));    // nobody works yet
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

TEST_F(GoodsTest, ARecipeOnOfferIsOneThatNobodyKnows)
{
    Save().Cash = 100'000;
    const auto offer = RecipeSales::Offer();
    ASSERT_TRUE(offer);
    Save().GotRecipeList.push_back(offer->RewardInfo.RewardValue);    // found elsewhere
    EXPECT_NE(RecipeSales::Offer()->EventChestRewardId, offer->EventChestRewardId);
    PPManager::SetLastFixedRecipe("of another version");
    EXPECT_TRUE(RecipeSales::Offer());

    while (RecipeSales::TakeSurprise())
        Save().Cash = 100'000;
    EXPECT_EQ(Save().Cash, 100'000);    // all are known: nothing is taken
    EXPECT_FALSE(RecipeSales::Offer());
    EXPECT_FALSE(RecipeSales::TakeOffer());
}

TEST_F(GoodsTest, MaterialsAreTakenOnceUntilOthersCome)
{
    Save().Cash = 1000;
    const MaterialShopInfo first = MaterialSales::Now().things[0];
    EXPECT_TRUE(MaterialSales::Take(0));
    EXPECT_EQ(Save().Cash, 1000 - MaterialSales::PriceOf(first));
    EXPECT_FALSE(MaterialSales::Take(0));
    EXPECT_TRUE(MaterialSales::Now().IsTaken(0));

    const Ticks end = MaterialSales::EndOfOffer();
    const int films = MaterialSales::AdsLeft();
    MaterialSales::BringOthers();
    EXPECT_FALSE(MaterialSales::Now().IsTaken(0));
    EXPECT_EQ(MaterialSales::EndOfOffer(), end);
    EXPECT_EQ(MaterialSales::AdsLeft(), films - 1);

    EXPECT_TRUE(MaterialSales::Take(1));
    PPManager::SetCurrentMaterialShopList({first});    // damaged
    EXPECT_EQ(MaterialSales::Now().things.size(), 6u);
    SetCalendar(TicksPerDay);
    EXPECT_FALSE(MaterialSales::Now().IsTaken(1));
}
