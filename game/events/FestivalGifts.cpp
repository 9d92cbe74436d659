#include "game/events/FestivalGifts.h"

#include "game/core/GameData.h"
#include "game/tables/EventDailyRewardTable.h"

const FestivalGifts FestivalGifts::Kites{1, &SaveUserInfo::EventAttendStep, &SaveUserInfo::GotEventAttendRewardList,
                                         LaunchingEvents::EventAttend};
const FestivalGifts FestivalGifts::Leaves{2, &SaveUserInfo::LimitEventAttendStep, &SaveUserInfo::GotLimitEventAttendRewardList,
                                          LaunchingEvents::Fall};
const FestivalGifts FestivalGifts::GoldenLeaves{EventDailyRewardTable::LIMIT_EVENT_PASS_GROUP_ID, &SaveUserInfo::LimitEventPassAttendStep,
                                                &SaveUserInfo::GotLimitEventPassAttendRewardList, LaunchingEvents::Fall};
const FestivalGifts FestivalGifts::Mittens{102, &SaveUserInfo::WinterEventAttendStep, &SaveUserInfo::GotWinterEventAttendRewardList,
                                           LaunchingEvents::WinterAttend};

GiftBoard::State FestivalGifts::StateOf(int day) const
{
    const SaveUserInfo& save = GameData::instance->SaveUserInfo;
    const bool isLocked = _group == EventDailyRewardTable::LIMIT_EVENT_PASS_GROUP_ID && !save.IsLimitEventPass;
    return isLocked                                    ? State::Waiting
           : std::ranges::count(save.*_taken, day) > 0 ? State::Taken
           : day <= save.*_step                        ? State::Ready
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
    (GameData::instance->SaveUserInfo.*_taken).push_back(day);
}

void FestivalGifts::MoveOn(SaveUserInfo& save)
{
    for (const FestivalGifts* board : {&Kites, &Leaves, &GoldenLeaves, &Mittens})
        save.*board->_step += 1;
}
