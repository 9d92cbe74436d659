#include "game/backend/Coupons.h"

#include <gtest/gtest.h>

TEST(Coupons, ReadsCodesFromInputAndLinks)
{
    EXPECT_EQ(Coupons::ToCode(" moonbean \n"), "MOONBEAN");
    EXPECT_EQ(Coupons::ToCode("  "), "");

    EXPECT_EQ(Coupons::CodeOfLink("velumeorchid://options/code?q=Moon-Bean&from=mail"), "Moon-Bean");
    for (const std::string& link :
         {std::string("velumeorchid://options/code?q="), std::string("velumeorchid://options/code?q=%0Aa"),
          std::string("https://elsewhere.example/?velumeorchid://options/code?q=A"), std::string("velumeorchid://options/other?q=A"),
          "velumeorchid://options/code?q=" + std::string(41, 'A')})
        EXPECT_FALSE(Coupons::CodeOfLink(link)) << link;
}

TEST(Coupons, InterpretsTheServersAnswer)
{
    NetResult<GetCouponRewardResData> result;
    EXPECT_EQ(Coupons::GetMessageTerm(result), "NoticeTicker/Coupon_Error");
    result.Result.RewardList.resize(4);
    EXPECT_EQ(Coupons::GetRewards(result, false).size(), 3u);
    result.Result.Status = ResultStatus::UsedCoupon;
    EXPECT_TRUE(Coupons::GetRewards(result, false).empty());
    EXPECT_FALSE(Coupons::GetRewards(result, true).empty());
    EXPECT_EQ(Coupons::GetMessageTerm(result), "UIMenu/Coupon_Used");
    result.ErrorCode = NetErrorCode::Failed;
    EXPECT_EQ(Coupons::GetMessageTerm(result), "NoticeTicker/Coupon_Error");
}
