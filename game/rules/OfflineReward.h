#pragma once

// What the garden earns while the player is away: as much as at home, up to some hours.
class OfflineReward
{
public:
    static int GetMaxTime();                          // minutes that count
    static double GetPaidTime(double awaySeconds);    // seconds of them that are paid

    static double GetHeartValue(double paidSeconds);
    static double GetStarValue(double paidSeconds);
    static double GetAdFactor();    // for a film
};
