#include "game/events/DailyRewards.h"

#include "game/core/GameData.h"
#include "game/core/PeriodNotes.h"
#include "game/tables/DailyRewardTable.h"

namespace
{
constexpr std::string_view PeriodId = "Evening";    // the daily calendar's id in PeriodNotes; stored in saves, so it must not change

// The value of CurrWeekDay when the seven days are over, but the player hasn't collected all gifts yet.
constexpr int WeekIsOver = std::numeric_limits<int>::max();

bool IsTaken(int day)
{
    return std::ranges::count(Save().GotAttendRewardList, std::to_string(day)) > 0;
}

bool IsAllTaken()
{
    return std::ranges::all_of(std::views::iota(1, DailyRewardBoard::Days + 1), IsTaken);
}

// Returns the current week's number in DailyRewardTable. After the table's last week, the numbers start again at 1.
int Week()
{
    const int week = Save().CurrAttendRewardSet;
    return DailyRewardTable::Instance()->GetDailyRewardInfo(week, 1).Day == 1 ? week : 1;
}
}

DailyRewardBoard::State DailyRewards::StateOf(int day) const
{
    return IsTaken(day) ? State::Taken : day <= Save().CurrWeekDay ? State::Ready : State::Waiting;
}

std::vector<RewardInfo> DailyRewards::GiftsOf(int day) const
{
    std::vector<RewardInfo> gifts = Filled(DailyRewardTable::Instance()->GetDailyRewardInfo(Week(), day).RewardInfoList);
    gifts.resize(std::min<size_t>(gifts.size(), 1));    // only the first reward of each table row is given
    return gifts;
}

void DailyRewards::SetTaken(int day) const
{
    Save().GotAttendRewardList.push_back(std::to_string(day));
    if (IsAllTaken())
        CalcAndUpdateReward();
}

bool DailyRewards::CheckNewDay()
{
    return !PeriodNotes::HasPage(PeriodId, PeriodNotes::Today(), Save().LastAttendDay);
}

void DailyRewards::CalcAndUpdateReward()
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
    PeriodNotes::TurnTo(PeriodId, PeriodNotes::Today(), save.LastAttendDay);
}
