#pragma once

#include "game/backend/IMyServerImpl.h"

// The server inside the game: a game without any host plays with it from its first day. It keeps what it must remember in the sealed store,
// hands out each post and coupon once an account, and answers at once.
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
    int _userIdx = -1;    // the account that has logged in
};
