#pragma once

#include "game/backend/LaunchingConfig.h"
#include "game/backend/ResData.h"
#include "game/core/SaveUserInfo.h"

// What a server does for the game: the real one, or the one inside the game that lets it play without any.
class IMyServerImpl
{
public:
    virtual ~IMyServerImpl() = default;

    virtual void GetCouponReward(const std::string& couponCode, NetCallback<GetCouponRewardResData> callback) = 0;
    virtual void GetDailyHoroscope(const std::string& constId, NetCallback<GetDailyHoroscopeResData> callback) = 0;
    virtual void GetPostBox(NetCallback<GetPostBoxResData> callback) = 0;
    virtual void GetReward(NetCallback<GetRewardResData> callback) = 0;
    virtual void GetSubscriptionShopItemInfo(NetCallback<GetSubscriptionShopItemInfoResData> callback) = 0;
    virtual void GetLaunchingConfig(NetCallback<LaunchingConfig> callback) = 0;
    virtual void Login(const std::string& secretId, NetCallback<LoginResData> callback) = 0;
    virtual void SaveUserInfo(::SaveUserInfo saveUserInfo, NetCallback<SaveSaveUserInfoResData> callback) = 0;
    virtual void SetReceivePost(int postId, NetCallback<SetReceivePostResData> callback) = 0;
    virtual void UseAdSkipTicket(int totalTicket, NetCallback<UseAdSkipTicketResData> callback) = 0;
};
