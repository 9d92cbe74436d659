#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Films and what they give
struct AdConstants : Constants<AdConstants>
{
    // Hearts, stars and gems: seconds between films, and what they give in percent of a second's income
    int AdHeartGetCoolTime = 0, AdStarGetCoolTime = 0, AdCashGetCoolTime = 0;
    int AdHeartGetValuePer = 0, AdStarGetValuePer = 0;
    int CashTicketAdHeartGetValuePer = 0, CashTicketAdStarGetValuePer = 0;
    int InitAdCashGet = 0, IncAdCashGet = 0;
    std::vector<int> AdCashGetRate;

    // A doubled income: seconds that it lasts
    int AdHeartBuffValuePer = 0, AdStarBuffValuePer = 0;
    int AdHeartBuffDurationTime = 0, AdStarBuffDurationTime = 0;
    std::string AdBuffShowArea;
    int AdBuffShowAreaLv = 0;

    // Every so many films there is something more
    int AdBonusView = 0, AdHeartBonusView = 0, AdStarBonusView = 0, AdEtcBonusView = 0;
    int AdBonusCashGet = 0, AdEtcBonusTicketGet = 0;

    FIELDS(AdHeartGetCoolTime, AdStarGetCoolTime, AdCashGetCoolTime, AdHeartGetValuePer, AdStarGetValuePer, CashTicketAdHeartGetValuePer,
           CashTicketAdStarGetValuePer, InitAdCashGet, IncAdCashGet, AdCashGetRate, AdHeartBuffValuePer, AdStarBuffValuePer,
           AdHeartBuffDurationTime, AdStarBuffDurationTime, AdBuffShowArea, AdBuffShowAreaLv, AdBonusView, AdHeartBonusView,
           AdStarBonusView, AdEtcBonusView, AdBonusCashGet, AdEtcBonusTicketGet)
};
