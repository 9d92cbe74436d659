#pragma once

#include "engine/tasks/Task.h"

// Whether the player has nothing but the garden before them: no popup, film, guide, sequence, photo or tour of the stars,
// and no message that is still to be read.
bool IsPlayerFree();

// Whatever comes by itself waits until the player is free, and comes at once then, as others wait for their turn too:
//
//     co_await PlayerTurn();
//     PopupManager::instance->ShowPopup<PopupReward>(…);
//
// The guide takes its next step in the garden when nobody waits any more. Who comes a little later, but before the guide, gets in line at once:
//
//     const PlayerTurn turn;
//     co_await Seconds(1);
//     co_await turn;
class PlayerTurn : public Until<bool (*)()>
{
public:
    PlayerTurn() : Until(IsNow) { ++_waiting; }

    ~PlayerTurn() { --_waiting; }

    PlayerTurn(const PlayerTurn&) = delete;
    PlayerTurn& operator=(const PlayerTurn&) = delete;

    static bool IsAnyWaiting() { return _waiting > 0; }

private:
    static bool IsNow();

    static inline int _waiting = 0;
};
