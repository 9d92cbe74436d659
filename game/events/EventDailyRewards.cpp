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

    const auto turn = [&](auto&... notes)
    { PeriodNotes::TurnTo("Board" + std::to_string(_group), {days.start, days.end}, save.*_notes.time, notes...); };
    _notes.pass ? turn(save.*_notes.step, save.*_notes.taken, save.*_notes.pass) : turn(save.*_notes.step, save.*_notes.taken);
    if (save.*_notes.step < 1)
        save.*_notes.step = 1;
    return save;
}

DailyRewardBoard::State EventDailyRewards::StateOf(int day) const
{
    const SaveUserInfo& save = Record();
    const bool isLocked = _notes.pass && !(save.*_notes.pass);
    return isLocked                                          ? State::Waiting
           : std::ranges::count(save.*_notes.taken, day) > 0 ? State::Taken
           : day <= save.*_notes.step                        ? State::Ready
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
    (Record().*_notes.taken).push_back(day);
}

void EventDailyRewards::UnlockNextGifts()
{
    for (const EventDailyRewards* board : {&Kites, &Leaves, &GoldenLeaves, &Mittens})
        if (SaveUserInfo& save = board->Record(); board->Window().IsNow() && !PeriodNotes::Today().Have(save.*board->_notes.time))
            save.*board->_notes.step += 1;
}
