#pragma once

#include "engine/tasks/Task.h"

// Returns true if nothing covers the island: no popup, rewarded ad, tutorial step, cinematic, photo mode, camera tour or unread message.
bool IsPlayerFree();

// Waits until nothing, such as a popup, covers the island. Use this before showing anything that the player hasn't asked for:
//
//     co_await UntilPlayerIsFree();
//     PopupManager::instance->ShowPopup<PopupReward>(…);
//
// Don't co_await anything else between these two lines, or another waiting task may open its popup first.
//
// While any UntilPlayerIsFree exists, the tutorial shows no new hint on the island. To hold back hints during a delay as well, create the
// UntilPlayerIsFree before the delay:
//
//     const UntilPlayerIsFree playerIsFree;
//     co_await Seconds(1);
//     co_await playerIsFree;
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
