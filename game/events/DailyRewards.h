#pragma once

#include "game/events/DailyRewardBoard.h"

// The seven evenings: week after week, one evening on for each day on which somebody comes by. A week ends when all of it has been taken.
class DailyRewards : public DailyRewardBoard
{
public:
    State StateOf(int day) const override;
    std::vector<RewardInfo> GiftsOf(int day) const override;

    static bool CheckNewDay();            // the board hasn't counted today yet
    static void CalcAndUpdateReward();    // an evening on, if this is a new day

protected:
    void SetTaken(int day) const override;
};
