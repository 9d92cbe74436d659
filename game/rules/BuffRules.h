#pragma once

#include "engine/base/ResetOnRestart.h"
#include "game/core/BuffType.h"

// The sources of passive buffs. The sum of each source's buffs is cached, so call ClearCachedBuffValue after anything that changes the sum,
// such as a new animal. A new source also needs a function in GetPassiveBuff() that adds up its buffs.
ENUM(CachedBuffGroup, PassiveAnimal, PassiveAreaEvolve, PassiveConstellation, PassiveEquip, PassiveHumanJob, PassiveCustomize, PassiveDeco)

// Adds up the buffs from everything that the player owns. The sums are cached, because the game needs them every frame.
//
// Many functions return a factor by which the caller multiplies an income, a price or a waiting time. Without buffs, the factor is 1. For
// prices, it is never negative. For waiting times, it is always above 0, because income is divided by it.
class BuffRules
{
public:
    // These functions return the sum of all buffs of this type and target, in the type's unit, which is usually percent. They leave out
    // buffs from jobs, which apply only to the character who has the job: see GetPassiveBuffByHumanJob.
    static double GetPassiveBuff(BuffType type, BuffTarget target);               // buffs from what the player owns
    static double GetActiveBuffByHumanSkill(BuffType type, BuffTarget target);    // buffs from skills that are running

    static double GetBuff(BuffType type, BuffTarget target)    // passive and active buffs together
    {
        return GetPassiveBuff(type, target) + GetActiveBuffByHumanSkill(type, target);
    }

    static void ClearCachedBuffValue(CachedBuffGroup cachedBuffGroup);
    static void ClearCachedBuffValues();    // clears all groups; call this after loading another save

    // Factors for income. The functions with OnlyPassive in their names leave out the buffs from skills.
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

    // Factors for waiting times and prices.
    static double GetAreaTimeBuffValue();
    static double GetAreaTimeBuffValueOnlyPassive();
    static double GetHumanTimeBuffValue();
    static double GetHumanTimeBuffValueOnlyPassive();
    static double GetAnimalSpawnHeartDecreaseBuffValue();
    static double GetAreaLevelUpStarDecreaseBuffValue();
    static double GetHumanLevelUpHeartDecreaseBuffValue();

    static double GetMaxOfflineRewardTimeBuffValue();     // additional minutes of offline income
    static double GetTotalAnimalPopulationBuffValue();    // additional animals on the island

    // Returns the total buff from the items that a character is wearing, as a fraction: 0.2 means 20 percent.
    static double GetEquipBuff(const std::string& humanCharId, BuffType type, BuffTarget target);

    // These functions return the total buff from a character's job, in the unit of the buff's type: percent, seconds, or a number of slots
    // or materials.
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

    // Every few levels, a character or an area gets an income bonus; see AreaConstants. These functions return the total bonus at `level`,
    // as a fraction: 0.2 means 20 percent.
    static double GetHumanSpLevelBuff(int level);
    static double GetAreaSpLevelBuff(int level);
    static bool IsHumanSpLevelUp(int level);    // true if the level after `level` brings another bonus
    static bool IsAreaSpLevelUp(int level);

    // Factors for all heart or star income. heartTimeBuff and starTimeBuff come from rewarded ads and from events that boost income. The
    // other two come from the subscription. MainMenuManager updates all four once a second.
    static ResetOnRestart<double> heartTimeBuff, starTimeBuff, subscriptionHeartBuff, subscriptionStarBuff;
    static void UpdateTimeAndSubscriptionBuffs(double eventFactor);    // `eventFactor` is 1 unless an event boosts income

    // Returns the subscription's buff of this type and target, in the type's unit, or 0 without a subscription. Weekly subscribers get the
    // same buffs as monthly ones.
    static double GetSubscriptionBuff(BuffType type, BuffTarget target);

    // Returns the value with its unit, formatted for the player's language: "10%", "%10", "30 min" or "3".
    static std::string GetStringBuffValueType(BuffType type, double value);
};
