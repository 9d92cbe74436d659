#include "game/GameTest.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/tables/EventPackageShopTable.h"
#include "game/tables/PackageShopTable.h"
#include "game/tables/PremiumPassShopTable.h"
#include "game/tables/SubscriptionShopTable.h"

namespace
{
class BundleTest : public GameTest
{
protected:
    BundleTest() : GameTest("scStars") { Advance(0.1); }

    static SaveUserInfo& Save() { return GameData::instance->SaveUserInfo; }

    static PackageShopTable& Shop() { return *PackageShopTable::Instance(); }
};
}

TEST_F(BundleTest, CostumeChestsAreOpenedOnTheWay)
{
    Save().Cash = 0;
    Shop().GetPackage("special3_package");    // three costume chests, three premium ones, gems
    EXPECT_EQ(Save().Cash, 1000);
    EXPECT_EQ(Save().PremiumChest, 3);
    ASSERT_EQ(Shop().CostumeChestRewardInfoList.size(), 3u);
    for (const CostumeChestRewardInfo& chest : Shop().CostumeChestRewardInfoList)
        EXPECT_EQ(chest.rewardList.size(), 3u);
    EXPECT_FALSE(Save().GotHumanEquipList.empty());
    EXPECT_EQ(Save().SpecialPackageIndex, 1);

    EventPackageShopTable::Instance()->GetEventPackage("Event_package1");
    EXPECT_EQ(Shop().CostumeChestRewardInfoList.size(), 1u);
    EXPECT_EQ(Save().purchaseDayGoodsList, std::vector<std::string>{"Event_package1"});

    PremiumPassShopTable::Instance()->GetPremiumPass("nothing");
    EXPECT_TRUE(Shop().CostumeChestRewardInfoList.empty());
    EXPECT_EQ(Save().PurchaseSeason, VelumeUtil::GetCurrentSeason());
}

TEST_F(BundleTest, ABoughtCostumeMakesRoomForAnother)
{
    const int all = Shop().GetCostumePurchaseGoodsCount();
    for (int bought = 1; bought <= all; ++bought)
    {
        const int index = bought % 2 == 0 && bought < all ? Save().CostumePackageIndex2 : Save().CostumePackageIndex;
        const PackageShopInfo info = Shop().GetCostumePackageShopInfo(index);
        EXPECT_EQ(std::ranges::count(Save().purchaseOneGoodsList, info.PackageShopId), 0);
        Shop().GetPackage(info.PackageShopId);
        EXPECT_EQ(Save().PurchaseCostumePackageCount, bought);
        if (bought < all - 1)
            EXPECT_NE(Save().CostumePackageIndex, Save().CostumePackageIndex2);
    }
    EXPECT_EQ(Shop().FindNextCustumePackageIndex(0), -1);
    EXPECT_EQ(std::set(Save().EquipSetList.begin(), Save().EquipSetList.end()).size(), 11u);
}

TEST_F(BundleTest, ARunningTicketGoesOnLonger)
{
    const Ticks month = 720 * TicksPerHour;
    const Ticks now = MyDeviceTime::DateTimeNow();
    SubscriptionShopTable* shop = SubscriptionShopTable::Instance();
    shop->GetCashTicketRewards("Cash_Month");
    EXPECT_NEAR(Save().EndCashTicketTime, now + month, TicksPerMinute);
    shop->GetCashTicketRewards("Cash_Month");
    EXPECT_NEAR(Save().EndCashTicketTime, now + 2 * month, TicksPerMinute);

    Save().Cash = 0;
    shop->GetTicketRewards("AdSkip_Ticket7");
    EXPECT_EQ(Save().IAPAdSkip, 7);
    EXPECT_EQ(Save().Cash, 80);
}
