#include "game/humans/HumanRules.h"

#include "game/core/GameData.h"
#include "game/home/GameMoneyInfo.h"
#include "game/home/MainMenuManager.h"
#include "game/world/AreaRules.h"

namespace
{
SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}
}

void HumanRules::AddMissingRecords()
{
    for (const HumanCharInfo& info : HumanCharTable::Instance()->HumanCharTableList())
        if (!Find(info.HumanCharId))
            Save().GotHumanList.push_back({.Id = info.HumanCharId, .Level = 1});
}

GotHumanInfo* HumanRules::Find(const std::string& humanId)
{
    const auto human = std::ranges::find(Save().GotHumanList, humanId, &GotHumanInfo::Id);
    return human == Save().GotHumanList.end() ? nullptr : &*human;
}

double HumanRules::LevelUpCost(const HumanCharInfo& info, int level)
{
    MainMenuManager& hub = *MainMenuManager::instance;
    const double decrease =
        hub.GetHumanLevelUpHeartDecreaseBuffValue() - hub.GetEquipBuff(info.HumanCharId, BuffType::HumanLvUpDecrease, BuffTarget::Human);
    const double subscription = 1 - 0.01 * hub.GetSubscriptionBuff(BuffType::HumanLvUpDecrease, BuffTarget::HumanAll);
    return info.InitLvUpUse * std::pow(1 + info.IncLvUpUse * 0.01, level - 1) * std::max(decrease, 0.0) * std::max(subscription, 0.0);
}

double HumanRules::HeartsPerCollection(const HumanCharInfo& info, int level)
{
    MainMenuManager& hub = *MainMenuManager::instance;
    const double bonuses = hub.GetHumanBuffValue() + hub.GetEquipBuff(info.HumanCharId, BuffType::HeartGet, BuffTarget::Human) +
                           HomeBuffs::GetHumanSpLevelBuff(level);
    return info.InitHeartGet * std::pow(1 + info.IncHeartGet * 0.01, level - 1) * bonuses * hub.heartTimeBuff * hub.subscriptionHeartBuff;
}

double HumanRules::CollectionSeconds(const HumanCharInfo& info)
{
    return std::max(info.GetTime * MainMenuManager::instance->GetHumanTimeBuffValue(), 0.5);
}

bool HumanRules::IsAvailable(const HumanCharInfo& info)
{
    const AreaId area = AreaTable::ToEnum(info.AreaId);
    const GotAreaInfo* got = AreaRules::Find(area);
    return area == AreaId::Area1 || (got && AreaTable::Instance()->CalcUpgradeStep(area, got->Level) > 1);
}

bool HumanRules::CanLevelUp(const HumanCharInfo& info)
{
    const GotHumanInfo* human = Find(info.HumanCharId);
    return human && IsAvailable(info) && human->Level < info.MaxLvUp && Save().Heart >= LevelUpCost(info, human->Level);
}

bool HumanRules::LevelUp(const HumanCharInfo& info)
{
    if (!CanLevelUp(info))
        return false;

    GotHumanInfo& human = *Find(info.HumanCharId);
    GameMoneyInfo::instance->DecreaseHeart(LevelUpCost(info, human.Level));
    ++human.Level;
    MainMenuManager::instance->CheckMission(MissionType::HumanLvUp, "None", "None", 1);
    MainMenuManager::instance->CheckAchieve(AchieveType::HumanLvUpAccu, 1);
    return true;
}
