#pragma once

#include "engine/network/Http.h"
#include "engine/storage/Rijndael.h"
#include "game/backend/IMyServerImpl.h"

// Talks to the real server. Each request posts an encrypted form to the same URL, and the response is unencrypted JSON. The only exception
// is the launch configuration, a public file at another URL.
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

    // The opcodes of the requests.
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
    ProtectedInt _userIdx = -1;    // the account's number on the server; -1 before login
    bool _runningSaveUserInfoRequest = false;
};
