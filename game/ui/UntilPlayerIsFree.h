#pragma once

#include "engine/tasks/Task.h"

// Whether the player has nothing but the garden before them: no popup, film, guide, sequence, photo or tour of the stars,
// and no message that is still to be read.
bool IsPlayerFree();

// Whatever comes by itself waits until the player is free, and comes at once then, as others wait for their turn too:
//
//     co_await UntilPlayerIsFree();
//     PopupManager::instance->ShowPopup<PopupReward>(…);
//
// The guide takes its next step in the garden when nobody waits any more. Who comes a little later, but before the guide, gets in line at once:
//
//     const UntilPlayerIsFree turn;
//     co_await Seconds(1);
//     co_await turn;
class UntilPlayerIsFree : public Until<bool (*)()>
{
public:
    UntilPlayerIsFree() : Until(IsNow) { ++_waiting; }

    ~UntilPlayerIsFree() { --_waiting; }

    UntilPlayerIsFree(const UntilPlayerIsFree&) = delete;
    UntilPlayerIsFree& operator=(const UntilPlayerIsFree&) = delete;

    static bool IsAnyWaiting() { return _waiting > 0; }

private:
    static bool IsNow();

    static inline int _waiting = 0;
};
