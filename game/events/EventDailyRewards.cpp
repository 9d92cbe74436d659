#include "game/events/EventDailyRewards.h"

#include "game/core/GameData.h"
#include "game/core/PeriodNotes.h"
#include "game/tables/EventDailyRewardTable.h"

const EventDailyRewards EventDailyRewards::Kites{
    1,
    {&SaveUserInfo::EventAttendTime, &SaveUserInfo::EventAttendStep, &SaveUserInfo::GotEventAttendRewardList},
    LaunchingEvents::EventAttend};
const EventDailyRewards EventDailyRewards::Leaves{
    2,
    {&SaveUserInfo::LimitEventAttendTime, &SaveUserInfo::LimitEventAttendStep, &SaveUserInfo::GotLimitEventAttendRewardList},
    LaunchingEvents::Fall};
const EventDailyRewards EventDailyRewards::GoldenLeaves{EventDailyRewardTable::LIMIT_EVENT_PASS_GROUP_ID,
                                                        {&SaveUserInfo::LimitEventPassAttendTime, &SaveUserInfo::LimitEventPassAttendStep,
                                                         &SaveUserInfo::GotLimitEventPassAttendRewardList, &SaveUserInfo::IsLimitEventPass},
                                                        LaunchingEvents::Fall};
const EventDailyRewards EventDailyRewards::Mittens{
    102,
    {&SaveUserInfo::WinterEventAttendTime, &SaveUserInfo::WinterEventAttendStep, &SaveUserInfo::GotWinterEventAttendRewardList},
    LaunchingEvents::WinterAttend};

SaveUserInfo& EventDailyRewards::Record() const
{
    SaveUserInfo& save = Save();
    const GameMaster::EventWindow days = Window();
    if (!days.IsNow())
        return save;

    const auto turnTo = [&](auto&... notes)
    { PeriodNotes::TurnTo("Board" + std::to_string(_group), {days.start, days.end}, save.*_fields.time, notes...); };
    _fields.pass ? turnTo(save.*_fields.step, save.*_fields.taken, save.*_fields.pass) : turnTo(save.*_fields.step, save.*_fields.taken);
    if (save.*_fields.step < 1)
        save.*_fields.step = 1;    // the first day is unlocked from the start
    return save;
}

DailyRewardBoard::State EventDailyRewards::StateOf(int day) const
{
    const SaveUserInfo& save = Record();
    const bool isLocked = _fields.pass && !(save.*_fields.pass);
    return isLocked                                           ? State::Waiting
           : std::ranges::count(save.*_fields.taken, day) > 0 ? State::Taken
           : day <= save.*_fields.step                        ? State::Ready
                                                              : State::Waiting;
}

std::vector<RewardInfo> EventDailyRewards::GiftsOf(int day) const
{
    return Filled(EventDailyRewardTable::Instance()->GetEventDailyRewardInfo(_group, day).RewardInfoList);
}

int EventDailyRewards::TakenCount() const
{
    const auto isTaken = [this](int day) { return StateOf(day) == State::Taken; };
    return static_cast<int>(std::ranges::count_if(std::views::iota(1, Days + 1), isTaken));
}

void EventDailyRewards::SetTaken(int day) const
{
    (Record().*_fields.taken).push_back(day);
}

// Unlocks the next gift of each running event. Does nothing on the first day that the player opens the game during an event, because
// Record() already unlocks the first gift.
void EventDailyRewards::UnlockNextGifts()
{
    for (const EventDailyRewards* board : {&Kites, &Leaves, &GoldenLeaves, &Mittens})
        if (SaveUserInfo& save = board->Record(); board->Window().IsNow() && !PeriodNotes::Today().Have(save.*board->_fields.time))
            save.*board->_fields.step += 1;
}
