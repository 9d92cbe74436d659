#pragma once

#include "game/core/GameTypes.h"

// A calendar with a gift for each of seven days. Uncollected gifts stay available.
class DailyRewardBoard
{
public:
    NESTED_ENUM(State, Waiting, Ready, Taken)    // whether a day's gift is still locked, ready to collect, or already collected

    static constexpr int Days = 7;

    virtual ~DailyRewardBoard() = default;

    virtual State StateOf(int day) const = 0;
    virtual std::vector<RewardInfo> GiftsOf(int day) const = 0;    // day 0 stands for the extra gifts that come with day 7

    // Marks a day as collected. Returns its gifts, which the caller must give to the player, or an empty list if the day isn't Ready.
    std::vector<RewardInfo> Take(int day) const;
    bool IsAnyReady() const;

protected:
    virtual void SetTaken(int day) const = 0;

    static std::vector<RewardInfo> Filled(std::span<const RewardInfo> slots);    // returns only the slots that contain a reward
};
