#pragma once

#include "engine/base/ResetOnRestart.h"
#include "game/core/BuffType.h"

// Which passive source a cached sum belongs to. Whoever changes a source clears its group.
ENUM(CachedBuffGroup, PassiveAnimal, PassiveAreaEvolve, PassiveConstellation, PassiveEquip, PassiveHumanJob, PassiveCustomize, PassiveDeco)

// Everything owned may carry buffs: this adds them up for whoever asks, and remembers the sums, for they are read in every frame.
// A factor is 1 without any buff. Prices and waits never fall below 0, and what divides stays above it.
class BuffRules
{
public:
    // Sums in percent: of what is owned, of the skills that run now, and of both
    static double GetPassiveBuff(BuffType type, BuffTarget target);
    static double GetActiveBuffByHumanSkill(BuffType type, BuffTarget target);

    static double GetBuff(BuffType type, BuffTarget target)
    {
        return GetPassiveBuff(type, target) + GetActiveBuffByHumanSkill(type, target);
    }

    static void ClearCachedBuffValue(CachedBuffGroup cachedBuffGroup);
    static void ClearCachedBuffValues();    // of another record

    // Income factors
    static double GetAreaBuffValue();
    static double GetAreaBuffValueOnlyPassive();
    static double GetHumanBuffValue();
    static double GetHumanBufValueOnlyPassive();
    static double GetAnimalHearBuffValue();
    static double GetAnimalStarBuffValue();
    static double GetCameraShootHeartBuffValue();
    static double GetAdHeartBuffValue();
    static double GetAdStarBuffValue();
    static double GetOfflineRewardBuffValue();
    static double GetOfflineRewardBuffValueOnlyPassive();

    // What a wait and a price are multiplied by
    static double GetAreaTimeBuffValue();
    static double GetAreaTimeBuffValueOnlyPassive();
    static double GetHumanTimeBuffValue();
    static double GetHumanTimeBuffValueOnlyPassive();
    static double GetAnimalSpawnHeartDecreaseBuffValue();
    static double GetAreaLevelUpStarDecreaseBuffValue();
    static double GetHumanLevelUpHeartDecreaseBuffValue();

    static double GetMaxOfflineRewardTimeBuffValue();     // minutes
    static double GetTotalAnimalPopulationBuffValue();    // animals

    // Of one human: what they wear, and their job
    static double GetEquipBuff(const std::string& humanCharId, BuffType type, BuffTarget target);
    static double GetPassiveBuffByHumanJob(const std::string& humanCharId, BuffType type);

    static double GetMaterialSlotBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialSlot); }

    static double GetMaterialGetBuffValue(const std::string& humanId) { return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialGet); }

    static double GetMaterialGetTimeBuffValue(const std::string& humanId)
    {
        return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialGetTime);
    }

    static double GetUniqueGetRateBuffValue(const std::string& humanId)
    {
        return GetPassiveBuffByHumanJob(humanId, BuffType::UniqueGetRate);
    }

    static double GetMaterialGet2xBuffValue(const std::string& humanId)
    {
        return GetPassiveBuffByHumanJob(humanId, BuffType::MaterialGet2x);
    }

    // Every so many levels there is more
    static double GetHumanSpLevelBuff(int level);
    static double GetAreaSpLevelBuff(int level);
    static bool IsHumanSpLevelUp(int level);    // the next level brings it
    static bool IsAreaSpLevelUp(int level);

    // Films, a boosting event and a running subscription multiply all income. The garden looks them up once a second.
    static ResetOnRestart<double> heartTimeBuff, starTimeBuff, subscriptionHeartBuff, subscriptionStarBuff;
    static void UpdateTimeAndSubscriptionBuffs(double eventFactor);
    static double GetSubscriptionBuff(BuffType type, BuffTarget target);    // percent; nothing without a subscription

    // With its unit, as the player's language writes it: "10%", "%10", "30 min", "3"
    static std::string GetStringBuffValueType(BuffType type, double value);
};
