#pragma once

// What the garden earns while the player is away: as much as at home, up to some hours.
class OfflineReward
{
public:
    static int GetMaxTime();                          // minutes that count
    static double GetPaidTime(double awaySeconds);    // seconds of them that are paid

    static bool IsFullTime(double awaySeconds);

    // The time away waits in a gift until it is used up. What it is worth is owed from that moment on.
    static bool CountAway();    // adds what has passed since the player left; false when that is next to nothing
    static double GetWaitingTime();
    static bool IsWaiting();    // enough for a gift
    static void UseUp(double awaySeconds);

    static double GetHeartValue(double paidSeconds);
    static double GetStarValue(double paidSeconds);
    static double GetAdFactor();    // for a film
};
