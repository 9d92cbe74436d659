#pragma once

#include "game/backend/LaunchingConfig.h"
#include "game/backend/ResData.h"
#include "game/core/SaveUserInfo.h"

// The interface to the server. AzureServer sends the requests to a real server. If the settings name no real server, FakeServer answers the
// requests within the game.
class IMyServerImpl
{
public:
    virtual ~IMyServerImpl() = default;

    virtual void GetCouponReward(const std::string& couponCode, NetCallback<GetCouponRewardResData> callback) = 0;

    // `constId` is a zodiac sign, such as "Ari".
    virtual void GetDailyHoroscope(const std::string& constId, NetCallback<GetDailyHoroscopeResData> callback) = 0;

    // Returns the letters whose rewards the player hasn't collected yet.
    virtual void GetPostBox(NetCallback<GetPostBoxResData> callback) = 0;

    // Gets the compensation that customer support has granted the player.
    virtual void GetReward(NetCallback<GetRewardResData> callback) = 0;

    // Returns the player's ad-skip tickets and gem ticket.
    virtual void GetSubscriptionShopItemInfo(NetCallback<GetSubscriptionShopItemInfoResData> callback) = 0;

    virtual void GetLaunchingConfig(NetCallback<LaunchingConfig> callback) = 0;
    virtual void Login(const std::string& secretId, NetCallback<LoginResData> callback) = 0;
    virtual void SaveUserInfo(::SaveUserInfo saveUserInfo, NetCallback<SaveSaveUserInfoResData> callback) = 0;

    // Marks a letter's rewards as collected.
    virtual void SetReceivePost(int postId, NetCallback<SetReceivePostResData> callback) = 0;

    // Uses one ad-skip ticket. `totalTicket` is the number of tickets that the player has, including this one.
    virtual void UseAdSkipTicket(int totalTicket, NetCallback<UseAdSkipTicketResData> callback) = 0;
};
