#pragma once

#include "game/backend/IMyServerImpl.h"

// Stands in for the server if the settings name no real one. Every function calls its callback before it returns. Each account gets each
// letter and coupon only once; Preferences::Lasting() stores what an account has received.
class FakeServer : public IMyServerImpl
{
public:
    void GetCouponReward(const std::string& couponCode, NetCallback<GetCouponRewardResData> callback) override;
    void GetDailyHoroscope(const std::string& constId, NetCallback<GetDailyHoroscopeResData> callback) override;
    void GetPostBox(NetCallback<GetPostBoxResData> callback) override;
    void GetReward(NetCallback<GetRewardResData> callback) override;
    void GetSubscriptionShopItemInfo(NetCallback<GetSubscriptionShopItemInfoResData> callback) override;
    void GetLaunchingConfig(NetCallback<LaunchingConfig> callback) override;
    void Login(const std::string& secretId, NetCallback<LoginResData> callback) override;
    void SaveUserInfo(::SaveUserInfo saveUserInfo, NetCallback<SaveSaveUserInfoResData> callback) override;
    void SetReceivePost(int postId, NetCallback<SetReceivePostResData> callback) override;
    void UseAdSkipTicket(int totalTicket, NetCallback<UseAdSkipTicketResData> callback) override;

private:
    int _userIdx = -1;    // index of the account; -1 before login
};
