#include "game/events/DailyGifts.h"

#include "game/core/Almanac.h"
#include "game/core/GameData.h"
#include "game/tables/DailyRewardTable.h"

namespace
{
constexpr std::string_view Evening = "Evening";
constexpr int WeekIsOver = std::numeric_limits<int>::max();    // and gifts are waiting

bool IsTaken(int day)
{
    return std::ranges::count(Save().GotAttendRewardList, std::to_string(day)) > 0;
}

bool IsAllTaken()
{
    return std::ranges::all_of(std::views::iota(1, GiftBoard::Days + 1), IsTaken);
}

// One that the tables have
int Week()
{
    const int week = Save().CurrAttendRewardSet;
    return DailyRewardTable::Instance()->GetDailyRewardInfo(week, 1).Day == 1 ? week : 1;
}
}

GiftBoard::State DailyGifts::StateOf(int day) const
{
    return IsTaken(day) ? State::Taken : day <= Save().CurrWeekDay ? State::Ready : State::Waiting;
}

std::vector<RewardInfo> DailyGifts::GiftsOf(int day) const
{
    std::vector<RewardInfo> gifts = Filled(DailyRewardTable::Instance()->GetDailyRewardInfo(Week(), day).RewardInfoList);
    gifts.resize(std::min<size_t>(gifts.size(), 1));
    return gifts;
}

void DailyGifts::SetTaken(int day) const
{
    Save().GotAttendRewardList.push_back(std::to_string(day));
    if (IsAllTaken())
        CalcAndUpdateReward();
}

bool DailyGifts::CheckNewDay()
{
    return !Almanac::HasPage(Evening, Almanac::Today(), Save().LastAttendDay);
}

void DailyGifts::CalcAndUpdateReward()
{
    SaveUserInfo& save = Save();
    save.CurrAttendRewardSet = Week();
    if (!CheckNewDay())
        return;
    if (save.CurrWeekDay != WeekIsOver)
        ++save.CurrWeekDay;
    if (save.CurrWeekDay > Days)
    {
        if (!IsAllTaken())
        {
            save.CurrWeekDay = WeekIsOver;
            return;
        }
        save.GotAttendRewardList.clear();
        ++save.CurrAttendRewardSet;
        save.CurrAttendRewardSet = Week();
        save.CurrWeekDay = 1;
    }
    Almanac::TurnTo(Evening, Almanac::Today(), save.LastAttendDay);
}
