#pragma once

#include "engine/base/ResetOnRestart.h"
#include "game/core/SaveUserInfo.h"

// The buffs that the player gained last, the newest first: what the statistics tell.
class RecentBuffs
{
public:
    static inline ResetOnRestart<bool> haveChanged;    // and the player has not looked at the statistics since

    static void Add(const CurrentApplyBuffInfo& buff);
    static void Remove(const std::string& id);    // the newest of that thing
};
