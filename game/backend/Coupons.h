#pragma once

#include "game/backend/ResData.h"

// Coupon codes: as players type them, as links carry them, and what the server's answer means.
class Coupons
{
public:
    static std::string ToCode(std::string_view typed);    // without the blanks around it, in capitals

    // The code of "velumeorchid://options/code?q=MOONBEAN"; nothing for any other link. It only fills the code in: the player redeems it.
    static std::optional<std::string> CodeOfLink(std::string_view link);

    // The server gives out a coupon once. From the question until what it brought is stored the code is open: so one whose answer was lost
    // on the way is known to be ours when the server tells later that it has been used.
    static bool BeginRequest(const std::string& code);    // true when it is open already
    static void EndRequest(const std::string& code, ResultStatus status);

    // What the player gets, three things at most.
    static std::vector<RewardInfo> GetRewards(const NetResult<GetCouponRewardResData>& result, bool wasAskedFor);
    static std::string_view GetMessageTerm(const NetResult<GetCouponRewardResData>& result);    // why there is nothing
};
