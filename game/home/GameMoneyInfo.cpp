#include "game/home/GameMoneyInfo.h"

#include "game/core/GameData.h"
#include "game/core/NumUtils.h"
#include "game/home/MainMenuManager.h"
#include "game/tables/AreaTable.h"
#include "game/tables/CommonTable.h"
#include "game/tables/HumanCharTable.h"

LAYOUT(GameMoneyInfo, cashLabel, heartLabel, starLabel, heartIncreaseLabel, starIncreaseLabel, heartObj, starObj, cashObj);

Ref<GameMoneyInfo> GameMoneyInfo::instance;

namespace
{
SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}

ProtectedDouble& Counter(GameMoneyType type)
{
    return type == GameMoneyType::Heart ? Save().Heart : Save().Star;
}

// What an owned row earns in a second at its level, before any buff.
double Earned(double init, double increase, int level, int time)
{
    return time > 0 ? init * std::pow(1 + increase * 0.01, level - 1) / time : 0;
}

double EarnedBy(const GotHumanInfo& human)
{
    const HumanCharInfo& info = HumanCharTable::Instance()->GetHumanCharInfo(human.Id);
    return human.IsOpen ? Earned(info.InitHeartGet, info.IncHeartGet, human.Level, info.GetTime) : 0;
}

double EarnedBy(const GotAreaInfo& area)
{
    const AreaId id = AreaTable::ToEnum(area.Id);
    if (!area.IsOpen || id == AreaId::None)
        return 0;
    const AreaInfo& info = AreaTable::Instance()->GetAreaInfo(id);
    return Earned(info.InitStarGet, info.IncStarGet, area.Level, info.GetTime);
}

double Sum(const auto& owned, double buff, double time, double (*levelBuff)(int))
{
    double sum = 0;
    for (const auto& one : owned)
        if (const double earned = EarnedBy(one); earned > 0)
            sum += earned * (buff + levelBuff(one.Level)) / time;
    return sum;
}
}

void GameMoneyInfo::OnCreate()
{
    if (!instance)
        instance = this;
}

void GameMoneyInfo::OnStart()
{
    UpdateGameMoney();
    Run(_everySecond());
}

Task GameMoneyInfo::_everySecond()
{
    while (true)
    {
        if (MainMenuManager::instance)
        {
            MainMenuManager::instance->UpdateTimeAndSubscriptionBuffs();
            UpdateIncomeLabels();
        }
        co_await Seconds(1);
    }
}

void GameMoneyInfo::UpdateIncomeLabels()
{
    const double hearts = GetAllHeartValue(), stars = GetAllStarValue();
    if (std::exchange(_lastHeartIncreaseValue, hearts) != hearts)
        heartIncreaseLabel->SetText(NumUtils::NumToString(hearts) + "/s");
    if (std::exchange(_lastStarIncreaseValue, stars) != stars)
        starIncreaseLabel->SetText(NumUtils::NumToString(stars) + "/s");
}

// --- counters ---

Label* GameMoneyInfo::LabelOf(GameMoneyType type) const
{
    return (type == GameMoneyType::Heart ? heartLabel : type == GameMoneyType::Star ? starLabel : cashLabel).Get();
}

void GameMoneyInfo::UpdateGameMoney()
{
    cashLabel->SetText(std::to_string(Save().Cash));
    heartLabel->SetText(NumUtils::NumToStringFloor(Save().Heart));
    starLabel->SetText(NumUtils::NumToStringFloor(Save().Star));
}

void GameMoneyInfo::IncreaseCash(int value)
{
    Save().Cash += value;
    UpdateGameMoney();
}

void GameMoneyInfo::IncreaseNormalChest(int value)
{
    Save().NormalChest += value;
}

void GameMoneyInfo::IncreasePremiumChest(int value)
{
    Save().PremiumChest += value;
}

void GameMoneyInfo::IncreaseTimeShop(int kind, int value)
{
    SaveUserInfo& save = Save();
    const std::array tickets{&save.TimeShop1, &save.TimeShop2, &save.TimeShop3, &save.TimeShop4, &save.TimeShop5, &save.TimeShop6};
    *tickets.at(kind - 1) += value;
}

void GameMoneyInfo::IncreaseAdSkip(int value)
{
    Save().AdSkip += value;
}

void GameMoneyInfo::IncreaseIAPAdSkip(int value)
{
    Save().IAPAdSkip += value;
}

void GameMoneyInfo::DecreaseAdSkip()
{
    (Save().IAPAdSkip >= 1 ? Save().IAPAdSkip : Save().AdSkip) -= 1;
}

void GameMoneyInfo::Increase(GameMoneyType type, double value, bool isDivide)
{
    if (isDivide)
    {
        Run(_divideIncrease(type, value));
        return;
    }
    Counter(type) += value;
    LabelOf(type)->SetText(NumUtils::NumToStringFloor(Counter(type)));
}

Task GameMoneyInfo::_divideIncrease(GameMoneyType type, double value)
{
    constexpr int steps = 7;
    const auto gain = std::make_shared<OwedGain>(type, value);
    double shown = Counter(type);
    for (int step = 0; step < steps; ++step)
    {
        co_await Seconds(0.05);
        shown += value / steps;
        LabelOf(type)->SetText(NumUtils::NumToStringFloor(shown));
    }
    gain->LandAll();
    LabelOf(type)->SetText(NumUtils::NumToStringFloor(Counter(type)));
}

void GameMoneyInfo::Pumping(GameMoneyType type)
{
    (type == GameMoneyType::Heart ? heartObj : type == GameMoneyType::Star ? starObj : cashObj)->Restart();
}

// --- income ---

double GameMoneyInfo::GetAllHeartValue()
{
    MainMenuManager& hub = *MainMenuManager::instance;
    return Sum(Save().GotHumanList, hub.GetHumanBuffValue(), hub.GetHumanTimeBuffValue(), HomeBuffs::GetHumanSpLevelBuff) *
           hub.heartTimeBuff * hub.subscriptionHeartBuff;
}

double GameMoneyInfo::GetAllStarValue()
{
    MainMenuManager& hub = *MainMenuManager::instance;
    return Sum(Save().GotAreaList, hub.GetAreaBuffValue(), hub.GetAreaTimeBuffValue(), HomeBuffs::GetAreaSpLevelBuff) * hub.starTimeBuff *
           hub.subscriptionStarBuff;
}

double GameMoneyInfo::GetAllHeartValueOnlyPassive()
{
    MainMenuManager& hub = *MainMenuManager::instance;
    return Sum(Save().GotHumanList, hub.GetHumanBufValueOnlyPassive(), hub.GetHumanTimeBuffValueOnlyPassive(),
               HomeBuffs::GetHumanSpLevelBuff);
}

double GameMoneyInfo::GetAllStarValueOnlyPassive()
{
    MainMenuManager& hub = *MainMenuManager::instance;
    return Sum(Save().GotAreaList, hub.GetAreaBuffValueOnlyPassive(), hub.GetAreaTimeBuffValueOnlyPassive(), HomeBuffs::GetAreaSpLevelBuff);
}

double GameMoneyInfo::GetRecallAnimalHeartValue()
{
    const CommonTable& common = *CommonTable::Instance();
    return common.InitAnimalSpawnValue * std::pow(1 + common.IncAnimalSpawnValuePer * 0.01, Save().RecallAnimalTotalCount) *
           MainMenuManager::instance->GetAnimalSpawnHeartDecreaseBuffValue();
}
