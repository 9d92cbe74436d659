#pragma once

#include "game/core/GameTypes.h"

// Seven days, each with something for whoever comes by. What isn't taken waits.
class DailyRewardBoard
{
public:
    NESTED_ENUM(State, Waiting, Ready, Taken)

    static constexpr int Days = 7;

    virtual ~DailyRewardBoard() = default;

    virtual State StateOf(int day) const = 0;
    virtual std::vector<RewardInfo> GiftsOf(int day) const = 0;    // 0 for what comes with the seventh

    std::vector<RewardInfo> Take(int day) const;    // what is the player's now: nothing unless the day is ready
    bool IsAnyReady() const;

protected:
    virtual void SetTaken(int day) const = 0;

    static std::vector<RewardInfo> Filled(std::span<const RewardInfo> slots);
};
