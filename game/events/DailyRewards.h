#pragma once

#include "game/events/DailyRewardBoard.h"

// The daily gift calendar. Each day that the player opens the game, the next gift is unlocked. After the seventh day, the calendar starts
// again as soon as the player has collected every gift.
class DailyRewards : public DailyRewardBoard
{
public:
    State StateOf(int day) const override;
    std::vector<RewardInfo> GiftsOf(int day) const override;

    static bool CheckNewDay();            // whether today's gift still has to be unlocked
    static void CalcAndUpdateReward();    // unlocks today's gift if it is still locked

protected:
    void SetTaken(int day) const override;
};
