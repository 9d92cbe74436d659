#pragma once

// The player's income per second: hearts from all characters, stars from all areas. Doesn't include buffs that apply to a single character
// or area (BuffRules::GetEquipBuff).
class Income
{
public:
    static double GetAllHeartValue();
    static double GetAllStarValue();

    // These functions leave out the buffs from skills, rewarded ads and the subscription, because those may end while the player is away.
    static double GetAllHeartValueOnlyPassive();
    static double GetAllStarValueOnlyPassive();
};
