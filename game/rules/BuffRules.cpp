#include "game/rules/BuffRules.h"

#include "engine/text/Texts.h"
#include "game/core/PPManager.h"
#include "game/core/Save.h"
#include "game/rules/CostumeRules.h"
#include "game/rules/HumanRules.h"
#include "game/tables/AnimalTable.h"
#include "game/tables/AreaEvolutionTable.h"
#include "game/tables/AreaTable.h"
#include "game/tables/ConstellationsLabTable.h"
#include "game/tables/ConstellationsTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/HumanJobTable.h"
#include "game/tables/MakingObjTable.h"
#include "game/tables/SubscriptionBuffTable.h"
#include "game/tables/TransformTable.h"
#include "game/tables/constants/AdConstants.h"
#include "game/tables/constants/AreaConstants.h"

namespace
{
constexpr double SmallestFactor = 0.01;    // minimum factor for waiting times; not 0, because income is divided by it

// The type and target of the buffs to add up. Of() returns the value of a matching buff, and 0 for any other.
struct Wanted
{
    BuffType type;
    BuffTarget target;

    double Of(BuffType otherType, BuffTarget otherTarget, double value) const
    {
        return otherType == type && otherTarget == target ? value : 0;
    }

    double Of(const auto& buffs) const
    {
        double sum = 0;
        for (const BuffInfo& buff : buffs)
            sum += Of(buff.BuffType, buff.BuffTarget, buff.BuffValue);
        return sum;
    }
};

double OfAnimals(Wanted wanted)
{
    std::unordered_map<std::string_view, int> levels;
    for (const GotUIAnimalInfo& animal : Save().GotUIAnimalList)
        levels.emplace(animal.AnimalId, animal.Level);

    double sum = 0;
    for (const GotAnimalInfo& placed : Save().GotAnimalList)
    {
        const AnimalInfo& info = AnimalTable::Instance()->GetAnimalInfo(placed.AnimalId);
        const float value = info.InitBuffValue + info.IncBuffValue * static_cast<float>(levels[placed.AnimalId] - 1);
        sum += wanted.Of(info.BuffType, info.BuffTarget, value);
    }
    return sum;
}

double OfAreas(Wanted wanted)
{
    double sum = 0;
    for (const GotAreaInfo& area : Save().GotAreaList)
        if (const int step = AreaTable::Instance()->CalcUpgradeStep(area.Id, area.Level); step > 1)
        {
            const AreaEvolutionInfo& info = AreaEvolutionTable::Instance()->GetAreaEvolutionInfo(area.Id, step - 1);
            sum += wanted.Of(info.BuffType, info.BuffTarget, info.BuffValue);
        }
    return sum;
}

double OfConstellations(Wanted wanted)
{
    double sum = 0;
    for (const ConstellationLabInfo& lab : Save().ConstellationLabList)
    {
        const auto& steps = ConstellationsLabTable::Instance()->GetConstellationLabInfoList(lab.Id);
        const size_t done = std::min(static_cast<size_t>(std::max(lab.Level, 0)), steps.size());
        for (const ConstellationsLabTableInfo& step : std::span(steps).first(done))
            sum += wanted.Of(step.BuffType, step.BuffTarget, step.BuffValue);
        if (done == steps.size())
        {
            const ConstellationsTableInfo& info = ConstellationsTable::Instance()->GetConstellationsTableInfo(lab.Id);
            sum += wanted.Of(info.ClearBuffType, info.ClearBuffTarget, info.ClearBuffValue);
        }
    }
    return sum;
}

double OfEquip(const GotHumanEquipInfo& equip, const HumanEquipTableInfo& info, Wanted wanted)
{
    return wanted.Of(info.BuffType, info.BuffTarget, info.InitBuffValue + info.IncBuffValue * (equip.Level - 1));
}

double OfEquips(Wanted wanted)
{
    double sum = 0;
    for (const GotHumanEquipInfo& equip : Save().GotHumanEquipList)
        if (equip.HumanId != "None")
            if (const HumanEquipTableInfo& info = HumanEquipTable::Instance()->GetEquipInfo(equip.Id); !info.IsInvisible)
                sum += OfEquip(equip, info, wanted);
    return sum;
}

double OfCustomizes(Wanted wanted)
{
    double sum = 0;
    for (const std::string& id : Save().UsedCustomizeIdList)
        sum += wanted.Of(TransformTable::Instance()->GetTransformTableInfo(id).BuffList);
    return sum;
}

double OfDecorations(Wanted wanted)
{
    double sum = 0;
    for (const GotMakingObjInfo& placed : Save().GotMakingObjList)
        if (!placed.IsHide)
            sum += wanted.Of(MakingObjTable::Instance()->GetMakingObjTableInfo(placed.Id).BuffList);
    return sum;
}

double Bonus(int level, int everyLevels, int percent)    // a bonus of `percent` for every `everyLevels` levels, as a fraction
{
    return everyLevels > 0 ? level / everyLevels * percent * 0.01 : 0;
}

// Returns the factor of a temporary buff: above 1 while the buff lasts, 1 afterwards. If the clock has been set back, also corrects the
// buff's end time, because the buff could otherwise last for months.
double TimeBuff(Ticks (*getEnd)(), void (*setEnd)(Ticks), int seconds, int percent)
{
    const Ticks now = MyDeviceTime::DateTimeNow(), latest = now + seconds * TicksPerSecond;
    if (getEnd() > latest)
        setEnd(latest);
    return now < getEnd() ? 1 + percent * 0.01 : 1;
}

ResetOnRestart<std::map<CachedBuffGroup, std::unordered_map<int, double>>> cachedValues;

// Returns the cached sum for this key. If there is none, calls sum() and caches the result.
double Cached(CachedBuffGroup group, int key, const std::function<double()>& sum)
{
    auto& values = (*cachedValues)[group];
    const auto found = values.find(key);
    return found == values.end() ? values[key] = sum() : found->second;
}
}

ResetOnRestart<double> BuffRules::heartTimeBuff(1), BuffRules::starTimeBuff(1), BuffRules::subscriptionHeartBuff(1),
    BuffRules::subscriptionStarBuff(1);

// --- sums ---

void BuffRules::ClearCachedBuffValue(CachedBuffGroup cachedBuffGroup)
{
    (*cachedValues)[cachedBuffGroup].clear();
}

void BuffRules::ClearCachedBuffValues()
{
    *cachedValues = {};
}

double BuffRules::GetPassiveBuff(BuffType type, BuffTarget target)
{
    struct Source
    {
        CachedBuffGroup group;
        double (*sum)(Wanted wanted);
    };

    constexpr std::array sources{Source{CachedBuffGroup::PassiveAnimal, OfAnimals},
                                 Source{CachedBuffGroup::PassiveAreaEvolve, OfAreas},
                                 Source{CachedBuffGroup::PassiveConstellation, OfConstellations},
                                 Source{CachedBuffGroup::PassiveEquip, OfEquips},
                                 Source{CachedBuffGroup::PassiveCustomize, OfCustomizes},
                                 Source{CachedBuffGroup::PassiveDeco, OfDecorations}};

    const int key = static_cast<int>(type) * 256 + static_cast<int>(target);
    double all = 0;
    for (const Source& source : sources)
        all += Cached(source.group, key, [&] { return source.sum({type, target}); });
    return all;
}

double BuffRules::GetActiveBuffByHumanSkill(BuffType type, BuffTarget target)
{
    const Wanted wanted{type, target};
    double sum = 0;
    for (const CurrentHumanSkillInfo& skill : Save().CurrentHumanSkillInfoList)
        if (skill.isRunning)
            sum += wanted.Of(skill.Type1, skill.Target1, skill.Value1) + wanted.Of(skill.Type2, skill.Target2, skill.Value2);
    return sum;
}

// --- factors ---

double BuffRules::GetAreaBuffValue()
{
    return 1 + 0.01 * (GetBuff(BuffType::StarGet, BuffTarget::All) + GetBuff(BuffType::StarGet, BuffTarget::AreaAll));
}

double BuffRules::GetAreaBuffValueOnlyPassive()
{
    return 1 + 0.01 * (GetPassiveBuff(BuffType::StarGet, BuffTarget::All) + GetPassiveBuff(BuffType::StarGet, BuffTarget::AreaAll));
}

double BuffRules::GetHumanBuffValue()
{
    return 1 + 0.01 * (GetBuff(BuffType::HeartGet, BuffTarget::All) + GetBuff(BuffType::HeartGet, BuffTarget::HumanAll));
}

double BuffRules::GetHumanBufValueOnlyPassive()
{
    return 1 + 0.01 * (GetPassiveBuff(BuffType::HeartGet, BuffTarget::All) + GetPassiveBuff(BuffType::HeartGet, BuffTarget::HumanAll));
}

double BuffRules::GetAnimalHearBuffValue()
{
    return 1 + 0.01 * (GetBuff(BuffType::HeartGet, BuffTarget::All) + GetBuff(BuffType::HeartGet, BuffTarget::AnimalAll) +
                       GetBuff(BuffType::AnimalHeartGet, BuffTarget::AnimalAll));
}

double BuffRules::GetAnimalStarBuffValue()
{
    return 1 + 0.01 * (GetBuff(BuffType::StarGet, BuffTarget::All) + GetBuff(BuffType::StarGet, BuffTarget::AnimalAll) +
                       GetBuff(BuffType::AnimalStarGet, BuffTarget::AnimalAll));
}

double BuffRules::GetCameraShootHeartBuffValue()
{
    return 1 + 0.01 * GetBuff(BuffType::CameraShootHeartGet, BuffTarget::All);
}

double BuffRules::GetAdHeartBuffValue()
{
    return 1 + 0.01 * GetBuff(BuffType::AdHeartGet, BuffTarget::All);
}

double BuffRules::GetAdStarBuffValue()
{
    return 1 + 0.01 * GetBuff(BuffType::AdStarGet, BuffTarget::All);
}

double BuffRules::GetOfflineRewardBuffValue()
{
    return 1 + 0.01 * GetBuff(BuffType::OfflineRewardValue, BuffTarget::All);
}

double BuffRules::GetOfflineRewardBuffValueOnlyPassive()
{
    return 1 + 0.01 * GetPassiveBuff(BuffType::OfflineRewardValue, BuffTarget::All);
}

double BuffRules::GetAreaTimeBuffValue()
{
    return std::max(1 - 0.01 * GetBuff(BuffType::AreaGetTime, BuffTarget::AreaAll), SmallestFactor);
}

double BuffRules::GetAreaTimeBuffValueOnlyPassive()
{
    return std::max(1 - 0.01 * GetPassiveBuff(BuffType::AreaGetTime, BuffTarget::AreaAll), SmallestFactor);
}

double BuffRules::GetHumanTimeBuffValue()
{
    return std::max(1 - 0.01 * GetBuff(BuffType::HumanGetTime, BuffTarget::HumanAll), SmallestFactor);
}

double BuffRules::GetHumanTimeBuffValueOnlyPassive()
{
    return std::max(1 - 0.01 * GetPassiveBuff(BuffType::HumanGetTime, BuffTarget::HumanAll), SmallestFactor);
}

double BuffRules::GetAnimalSpawnHeartDecreaseBuffValue()
{
    return std::max(1 - 0.01 * GetBuff(BuffType::AnimalSpawnDecrease, BuffTarget::AnimalAll), 0.0);
}

double BuffRules::GetAreaLevelUpStarDecreaseBuffValue()
{
    return std::max(1 - 0.01 * GetBuff(BuffType::AreaLvUpDecrease, BuffTarget::AreaAll), 0.0);
}

double BuffRules::GetHumanLevelUpHeartDecreaseBuffValue()
{
    return std::max(1 - 0.01 * GetBuff(BuffType::HumanLvUpDecrease, BuffTarget::HumanAll), 0.0);
}

double BuffRules::GetMaxOfflineRewardTimeBuffValue()
{
    return GetBuff(BuffType::MaxOfflineRewardTime, BuffTarget::All);
}

double BuffRules::GetTotalAnimalPopulationBuffValue()
{
    return GetBuff(BuffType::TotalAnimalPopulation, BuffTarget::All);
}

// --- buffs of one character ---

double BuffRules::GetEquipBuff(const std::string& humanCharId, BuffType type, BuffTarget target)
{
    const GotHumanInfo* human = HumanRules::Find(humanCharId);
    if (!human || !human->IsOpen)
        return 0;

    double sum = 0;
    for (const std::string* id : {&human->ToolEquipId, &human->ClothesEquipId, &human->AccEquipId})
        if (const GotHumanEquipInfo* equip = *id == "None" ? nullptr : CostumeRules::Find(*id))
            sum += OfEquip(*equip, HumanEquipTable::Instance()->GetEquipInfo(*id), {type, target});
    return sum * 0.01;
}

double BuffRules::GetPassiveBuffByHumanJob(const std::string& humanCharId, BuffType type)
{
    const GotHumanInfo* human = HumanRules::Find(humanCharId);
    if (!human)
        return 0;

    return Cached(CachedBuffGroup::PassiveHumanJob, static_cast<int>(type) * 256 + static_cast<int>(human - Save().GotHumanList.data()),
                  [&]
                  {
                      const auto& steps = HumanJobTable::Instance()->GetHumanJobTableInfoList(humanCharId);
                      double sum = 0;
                      for (size_t step = 0; step < std::min(static_cast<size_t>(std::max(human->JobLv, 0)), steps.size()); ++step)
                          if (steps[step].BuffInfo.BuffType == type)
                              sum += steps[step].BuffInfo.BuffValue;
                      return sum;
                  });
}

double BuffRules::GetHumanSpLevelBuff(int level)
{
    return Bonus(level, AreaConstants::Instance()->HumanCharBonusGetLv, AreaConstants::Instance()->HumanCharBonusGetValue);
}

double BuffRules::GetAreaSpLevelBuff(int level)
{
    return Bonus(level, AreaConstants::Instance()->AreaBonusGetLv, AreaConstants::Instance()->AreaBonusGetValue);
}

bool BuffRules::IsHumanSpLevelUp(int level)
{
    const int every = AreaConstants::Instance()->HumanCharBonusGetLv;
    return every > 0 && (level + 1) % every == 0;
}

bool BuffRules::IsAreaSpLevelUp(int level)
{
    const int every = AreaConstants::Instance()->AreaBonusGetLv;
    return every > 0 && (level + 1) % every == 0;
}

// --- factors for all income ---

void BuffRules::UpdateTimeAndSubscriptionBuffs(double eventFactor)
{
    const AdConstants& common = *AdConstants::Instance();
    heartTimeBuff = eventFactor * TimeBuff(PPManager::GetAdHeartBuffTime, PPManager::SetAdHeartBuffTime, common.AdHeartBuffDurationTime,
                                           common.AdHeartBuffValuePer);
    starTimeBuff = eventFactor * TimeBuff(PPManager::GetAdStarBuffTime, PPManager::SetAdStarBuffTime, common.AdStarBuffDurationTime,
                                          common.AdStarBuffValuePer);

    subscriptionHeartBuff = 1 + 0.01 * GetSubscriptionBuff(BuffType::HeartGet, BuffTarget::HumanAll);
    subscriptionStarBuff = 1 + 0.01 * GetSubscriptionBuff(BuffType::StarGet, BuffTarget::AreaAll);
}

double BuffRules::GetSubscriptionBuff(BuffType type, BuffTarget target)
{
    const bool isSubscribed = MyDeviceTime::CachedDateTimeNow() < Save().AutoRenewSubscriptionExpireTime;
    return isSubscribed
               ? Wanted{type, target}.Of(SubscriptionBuffTable::Instance()->GetSubscriptionShopInfo("Subscription_Month").BuffInfoList)
               : 0;
}

std::string BuffRules::GetStringBuffValueType(BuffType type, double value)
{
    const std::string number = Format("{0:0.##}", value);
    switch (type)
    {
    case BuffType::MaxOfflineRewardTime:
        return number + " " + Text("UICommon/Time2_Min");
    case BuffType::SkillDuration:
    case BuffType::MaterialGetTime:
        return number + " " + Text("UICommon/Time2_sec");
    case BuffType::TotalAnimalPopulation:
    case BuffType::InstantHeartGet:
    case BuffType::InstantStarGet:
    case BuffType::CostumeGet:
    case BuffType::CashGet:
    case BuffType::PrimiumChestGet:
    case BuffType::MaterialGet:
    case BuffType::MaterialSlot:
        return number;
    default:
        return Text("UICommon/LBL_Percent", number);
    }
}
