#pragma once

#include "game/core/SaveUserInfo.h"

// Which passive source a cached sum belongs to. Whoever changes a source clears its group.
ENUM(CachedBuffGroup, PassiveAnimal, PassiveAreaEvolve, PassiveConstellation, PassiveEquip, PassiveHumanJob, PassiveCustomize, PassiveDeco)

// Everything owned may carry buffs: this adds them up for whoever asks, and remembers the sums, for they are read in every frame.
// A factor is 1 without any buff. Prices and waits never fall below 0, and what divides stays above it.
class HomeBuffs
{
public:
    // Sums in percent: of what is owned, of the skills that run now, and of both
    double GetPassiveBuff(BuffType type, BuffTarget target);
    double GetActiveBuffByHumanSkill(BuffType type, BuffTarget target) const;

    double GetBuff(BuffType type, BuffTarget target) { return GetPassiveBuff(type, target) + GetActiveBuffByHumanSkill(type, target); }

    void ClearCachedBuffValue(CachedBuffGroup cachedBuffGroup);

    // Income factors
    double GetAreaBuffValue();
    double GetAreaBuffValueOnlyPassive();
    double GetHumanBuffValue();
    double GetHumanBufValueOnlyPassive();
    double GetAnimalHearBuffValue();
    double GetAnimalStarBuffValue();
    double GetCameraShootHeartBuffValue();
    double GetAdHeartBuffValue();
    double GetAdStarBuffValue();
    double GetOfflineRewardBuffValue();
    double GetOfflineRewardBuffValueOnlyPassive();

    // What a wait and a price are multiplied by
    double GetAreaTimeBuffValue();
    double GetAreaTimeBuffValueOnlyPassive();
    double GetHumanTimeBuffValue();
    double GetHumanTimeBuffValueOnlyPassive();
    double GetAnimalSpawnHeartDecreaseBuffValue();
    double GetAreaLevelUpStarDecreaseBuffValue();
    double GetHumanLevelUpHeartDecreaseBuffValue();

    double GetMaxOfflineRewardTimeBuffValue();     // minutes
    double GetTotalAnimalPopulationBuffValue();    // animals

    // Of one human: what they wear, and their job
    double GetEquipBuff(const std::string& humanCharId, BuffType type, BuffTarget target) const;
    double GetPassiveBuffByHumanJob(const std::string& humanCharId, BuffType type);

    double GetMaterialSlotBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialSlot); }

    double GetMaterialGetBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialGet); }

    double GetMaterialGetTimeBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialGetTime); }

    double GetUniqueGetRateBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::UniqueGetRate); }

    double GetMaterialGet2xBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialGet2x); }

    // Every so many levels there is more
    static double GetHumanSpLevelBuff(int level);
    static double GetAreaSpLevelBuff(int level);
    static bool IsHumanSpLevelUp(int level);    // the next level brings it
    static bool IsAreaSpLevelUp(int level);

    // Films, the boosting event and a running subscription multiply all income. Looked up once a second.
    double heartTimeBuff = 1;
    double starTimeBuff = 1;
    double subscriptionHeartBuff = 1;
    double subscriptionStarBuff = 1;
    void UpdateTimeAndSubscriptionBuffs();
    static double GetSubscriptionBuff(BuffType type, BuffTarget target);    // percent; nothing without a subscription

    // "%", "min.", "s" or nothing
    static std::string GetStringBuffValueType(BuffType type);

private:
    double Cached(CachedBuffGroup group, int key, const std::function<double()>& sum);

    std::array<std::unordered_map<int, double>, 7> _cachedBuffValueMap;
};
