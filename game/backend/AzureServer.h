#pragma once

#include "engine/network/Http.h"
#include "engine/storage/Rijndael.h"
#include "game/backend/IMyServerImpl.h"

// The real server: every operation is one encrypted form to the same address, answered by a record in plain JSON.
class AzureServer : public IMyServerImpl
{
public:
    AzureServer();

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

    // What an operation is called on the wire.
    enum class NetAPI
    {
        GetReward = 2,
        GetPostBox = 4,
        SetReceivePost = 5,
        GetCouponReward = 8,
        GetDailyHoroscope = 9,
        UseAdSkipTicket = 11,
        GetSubscriptionShopItemInfo = 12,
        Login = 13,
        SaveSaveUserInfo = 14
    };

private:
    template <class T>
    void Request(NetAPI func, const std::string& jsonData, NetCallback<T> callback);
    template <class T>
    static void Receive(const HttpReply& reply, const NetCallback<T>& callback);

    Rijndael _aes;
    ProtectedInt _userIdx = -1;    // the account's number, once logged in
    bool _runningSaveUserInfoRequest = false;
};
