#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Rewarded ads and their rewards.
struct AdConstants : Constants<AdConstants>
{
    // Seconds until the player is offered the next ad that gives hearts, stars or gems.
    int AdHeartGetCoolTime = 0, AdStarGetCoolTime = 0, AdCashGetCoolTime = 0;

    // Hearts or stars for an ad, as a percentage of one second's income: 60000 is ten minutes' income.
    int AdHeartGetValuePer = 0, AdStarGetValuePer = 0;
    int CashTicketAdHeartGetValuePer = 0, CashTicketAdStarGetValuePer = 0;    // bonus in percent for players with the monthly gem ticket

    // Gems for an ad. The player always gets InitAdCashGet gems. The game then rolls a number from 1 to 100, and adds IncAdCashGet for
    // each running total of AdCashGetRate that the roll reaches. If AdCashGetRate contains 50, 30 and 20, these totals are 50, 80 and 100.
    int InitAdCashGet = 0, IncAdCashGet = 0;
    std::vector<int> AdCashGetRate;

    // Other ads boost the player's heart or star income for a while. These are the size of the boost in percent, and its duration in
    // seconds.
    int AdHeartBuffValuePer = 0, AdStarBuffValuePer = 0;
    int AdHeartBuffDurationTime = 0, AdStarBuffDurationTime = 0;
    std::string AdBuffShowArea;    // not used
    int AdBuffShowAreaLv = 0;      // not used

    // Number of ads after which the player gets an extra reward. Ads are counted separately by what they give: gems (AdBonusView), hearts,
    // stars or anything else (Etc).
    int AdBonusView = 0, AdHeartBonusView = 0, AdStarBonusView = 0, AdEtcBonusView = 0;

    // The extra rewards: AdBonusCashGet gems after ads that give gems, and AdEtcBonusTicketGet ad-skip tickets after ads that give anything
    // else (Etc). After ads that give hearts or stars, the extra reward is a temporary income boost (AdHeartBuffValuePer,
    // AdStarBuffValuePer).
    int AdBonusCashGet = 0, AdEtcBonusTicketGet = 0;

    FIELDS(AdHeartGetCoolTime, AdStarGetCoolTime, AdCashGetCoolTime, AdHeartGetValuePer, AdStarGetValuePer, CashTicketAdHeartGetValuePer,
           CashTicketAdStarGetValuePer, InitAdCashGet, IncAdCashGet, AdCashGetRate, AdHeartBuffValuePer, AdStarBuffValuePer,
           AdHeartBuffDurationTime, AdStarBuffDurationTime, AdBuffShowArea, AdBuffShowAreaLv, AdBonusView, AdHeartBonusView,
           AdStarBonusView, AdEtcBonusView, AdBonusCashGet, AdEtcBonusTicketGet)
};
