#pragma once

#include "game/backend/GameMaster.h"
#include "game/core/SaveUserInfo.h"
#include "game/events/DailyRewardBoard.h"

// A festival's board: a day further with each day on which somebody comes by while the festival is on. Each year it begins anew.
class EventDailyRewards : public DailyRewardBoard
{
public:
    static const EventDailyRewards Kites, Leaves, GoldenLeaves, Mittens;

    State StateOf(int day) const override;
    std::vector<RewardInfo> GiftsOf(int day) const override;

    GameMaster::EventWindow Window() const { return GameMaster::instance->DaysOf(_event); }

    int TakenCount() const;

    bool HasGiftsLeft() const { return TakenCount() < Days; }

    bool IsOn() const { return Window().IsNow() && HasGiftsLeft(); }    // there is a reason to look at it

    static void UnlockNextGifts();    // a new day

protected:
    void SetTaken(int day) const override;

private:
    // What the record notes about it
    struct Notes
    {
        Ticks SaveUserInfo::* time;
        ProtectedInt SaveUserInfo::* step;
        std::vector<int> SaveUserInfo::* taken;
        bool SaveUserInfo::* pass = nullptr;    // without which it stays closed
    };

    EventDailyRewards(int group, Notes notes, const LaunchingEvent& event) : _group(group), _notes(notes), _event(event) {}

    SaveUserInfo& Record() const;    // with the notes of this year

    int _group;    // in the table
    Notes _notes;
    LaunchingEvent _event;
};
