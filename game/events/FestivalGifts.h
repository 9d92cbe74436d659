#pragma once

#include "game/backend/GameMaster.h"
#include "game/core/SaveUserInfo.h"
#include "game/events/GiftBoard.h"

// A festival's board: a day further with each day on which the garden is opened, also while the festival isn't on. What was taken stays taken
// until the end of time, so next year goes on where this one ended.
class FestivalGifts : public GiftBoard
{
public:
    static const FestivalGifts Kites, Leaves, GoldenLeaves, Mittens;

    State StateOf(int day) const override;
    std::vector<RewardInfo> GiftsOf(int day) const override;

    GameMaster::EventWindow Window() const { return GameMaster::instance->DaysOf(_event); }

    int TakenCount() const;

    bool HasGiftsLeft() const { return TakenCount() < Days; }

    bool IsOn() const { return Window().IsNow() && HasGiftsLeft(); }    // there is a reason to look at it

    static void MoveOn(SaveUserInfo& save);    // a new day

protected:
    void SetTaken(int day) const override;

private:
    FestivalGifts(int group, ProtectedInt SaveUserInfo::* step, std::vector<int> SaveUserInfo::* taken, const LaunchingEvent& event)
        : _group(group), _step(step), _taken(taken), _event(event)
    {
    }

    int _group;    // in the table
    ProtectedInt SaveUserInfo::* _step;
    std::vector<int> SaveUserInfo::* _taken;
    LaunchingEvent _event;
};
