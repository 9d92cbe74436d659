#pragma once

// The reward for the time that the game was closed. The player earns the same income as while playing, but only up to a time limit.
class OfflineReward
{
public:
    static int GetMaxTime();    // maximum time that the player is paid for, in minutes

    // Returns how many of these seconds the player is paid for. The limit is checked in whole minutes, so this can be up to a minute more
    // than GetMaxTime().
    static double GetPaidTime(double awaySeconds);
    static bool IsFullTime(double awaySeconds);    // true if this time exceeds the limit, so that only part of it is paid

    // The time away adds up, in seconds, until the player collects the reward. UseUp() then subtracts that time and stores the save. Create
    // the PendingGain for the reward first. Otherwise, the player would lose the reward if the game were killed right afterwards.
    static bool CountAway();    // adds the time since the game last ran; does nothing and returns false if that is less than a minute
    static double GetWaitingTime();    // the seconds that have accumulated
    static bool IsWaiting();           // true if at least a minute has accumulated
    static void UseUp(double awaySeconds);

    static double GetHeartValue(double paidSeconds);
    static double GetStarValue(double paidSeconds);
    static double GetAdFactor();    // the factor by which a rewarded ad multiplies the reward
};
