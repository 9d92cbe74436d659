#pragma once

#include "game/backend/GameMaster.h"
#include "game/core/SaveUserInfo.h"
#include "game/events/DailyRewardBoard.h"

// An event's gift calendar. While the event runs, the next gift is unlocked each day that the player opens the game. The calendar starts
// afresh every year.
class EventDailyRewards : public DailyRewardBoard
{
public:
    // The calendars, named after their pictures. Kites belongs to the event in August, Mittens to the winter event, and the other two to
    // the autumn event.
    static const EventDailyRewards Kites, Leaves, GoldenLeaves, Mittens;

    State StateOf(int day) const override;
    std::vector<RewardInfo> GiftsOf(int day) const override;

    GameMaster::EventWindow Window() const { return GameMaster::instance->DaysOf(_event); }

    int TakenCount() const;

    bool HasGiftsLeft() const { return TakenCount() < Days; }

    bool IsOn() const { return Window().IsNow() && HasGiftsLeft(); }

    static void UnlockNextGifts();    // call once a day; unlocks the next gift of each running event

protected:
    void SetTaken(int day) const override;

private:
    // The fields of the save that hold the progress in this calendar.
    struct SaveFields
    {
        Ticks SaveUserInfo::* time;                // shows which year's event this progress belongs to; see PeriodNotes
        ProtectedInt SaveUserInfo::* step;         // number of unlocked days
        std::vector<int> SaveUserInfo::* taken;    // days whose gifts the player has collected
        bool SaveUserInfo::* pass = nullptr;       // whether the player has the pass that the calendar needs; nullptr if it needs none
    };

    EventDailyRewards(int group, SaveFields fields, const LaunchingEvent& event) : _group(group), _fields(fields), _event(event) {}

    SaveUserInfo& Record() const;    // returns the save, after resetting any progress from an earlier year's event

    int _group;    // the calendar's number in EventDailyRewardTable
    SaveFields _fields;
    LaunchingEvent _event;
};
