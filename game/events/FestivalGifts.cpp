#include "game/events/FestivalGifts.h"

#include "game/core/Almanac.h"
#include "game/core/GameData.h"
#include "game/tables/EventDailyRewardTable.h"

const FestivalGifts FestivalGifts::Kites{
    1,
    {&SaveUserInfo::EventAttendTime, &SaveUserInfo::EventAttendStep, &SaveUserInfo::GotEventAttendRewardList},
    LaunchingEvents::EventAttend};
const FestivalGifts FestivalGifts::Leaves{
    2,
    {&SaveUserInfo::LimitEventAttendTime, &SaveUserInfo::LimitEventAttendStep, &SaveUserInfo::GotLimitEventAttendRewardList},
    LaunchingEvents::Fall};
const FestivalGifts FestivalGifts::GoldenLeaves{EventDailyRewardTable::LIMIT_EVENT_PASS_GROUP_ID,
                                                {&SaveUserInfo::LimitEventPassAttendTime, &SaveUserInfo::LimitEventPassAttendStep,
                                                 &SaveUserInfo::GotLimitEventPassAttendRewardList, &SaveUserInfo::IsLimitEventPass},
                                                LaunchingEvents::Fall};
const FestivalGifts FestivalGifts::Mittens{
    102,
    {&SaveUserInfo::WinterEventAttendTime, &SaveUserInfo::WinterEventAttendStep, &SaveUserInfo::GotWinterEventAttendRewardList},
    LaunchingEvents::WinterAttend};

SaveUserInfo& FestivalGifts::Record() const
{
    SaveUserInfo& save = Save();
    const GameMaster::EventWindow days = Window();
    if (!days.IsNow())
        return save;

    const auto turn = [&](auto&... notes)
    { Almanac::TurnTo("Board" + std::to_string(_group), {days.start, days.end}, save.*_notes.time, notes...); };
    _notes.pass ? turn(save.*_notes.step, save.*_notes.taken, save.*_notes.pass) : turn(save.*_notes.step, save.*_notes.taken);
    if (save.*_notes.step < 1)
        save.*_notes.step = 1;
    return save;
}

GiftBoard::State FestivalGifts::StateOf(int day) const
{
    const SaveUserInfo& save = Record();
    const bool isLocked = _notes.pass && !(save.*_notes.pass);
    return isLocked                                          ? State::Waiting
           : std::ranges::count(save.*_notes.taken, day) > 0 ? State::Taken
           : day <= save.*_notes.step                        ? State::Ready
                                                             : State::Waiting;
}

std::vector<RewardInfo> FestivalGifts::GiftsOf(int day) const
{
    return Filled(EventDailyRewardTable::Instance()->GetEventDailyRewardInfo(_group, day).RewardInfoList);
}

int FestivalGifts::TakenCount() const
{
    const auto isTaken = [this](int day) { return StateOf(day) == State::Taken; };
    return static_cast<int>(std::ranges::count_if(std::views::iota(1, Days + 1), isTaken));
}

void FestivalGifts::SetTaken(int day) const
{
    (Record().*_notes.taken).push_back(day);
}

void FestivalGifts::MoveOn()
{
    for (const FestivalGifts* board : {&Kites, &Leaves, &GoldenLeaves, &Mittens})
        if (SaveUserInfo& save = board->Record(); board->Window().IsNow() && !Almanac::Today().Have(save.*board->_notes.time))
            save.*board->_notes.step += 1;
}
