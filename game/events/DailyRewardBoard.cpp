#include "game/events/DailyRewardBoard.h"

#include "game/core/RewardType.h"

std::vector<RewardInfo> DailyRewardBoard::Take(int day) const
{
    if (StateOf(day) != State::Ready)
        return {};
    std::vector<RewardInfo> gifts = GiftsOf(day);
    if (day == Days)
        std::ranges::copy(GiftsOf(0), std::back_inserter(gifts));
    SetTaken(day);
    return gifts;
}

bool DailyRewardBoard::IsAnyReady() const
{
    return std::ranges::any_of(std::views::iota(1, Days + 1), [this](int day) { return StateOf(day) == State::Ready; });
}

std::vector<RewardInfo> DailyRewardBoard::Filled(std::span<const RewardInfo> slots)
{
    std::vector<RewardInfo> gifts;
    std::ranges::copy_if(slots, std::back_inserter(gifts), [](const RewardInfo& gift) { return gift.RewardType != RewardType::None; });
    return gifts;
}
