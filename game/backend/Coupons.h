#pragma once

#include "game/backend/ResData.h"

// Coupon codes: as players type them, as links carry them, and what the server's answer means.
class Coupons
{
public:
    static std::string ToCode(std::string_view typed);    // without the blanks around it, in capitals

    // The code of "velumeorchid://options/code?q=MOONBEAN"; nothing for any other link. It only fills the code in: the player redeems it.
    static std::optional<std::string> CodeOfLink(std::string_view link);

    // What the player gets, three things at most. Who grants them saves the record at once: the server gives nothing twice.
    static std::vector<RewardInfo> GetRewards(const NetResult<GetCouponRewardResData>& result);
    static std::string_view GetMessageTerm(const NetResult<GetCouponRewardResData>& result);    // why there is nothing
};
