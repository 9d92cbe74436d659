#pragma once

#include "engine/base/PerRun.h"
#include "game/core/SaveUserInfo.h"

// The buffs that the player gained last, the newest first: what the statistics tell.
class RecentBuffs
{
public:
    static inline PerRun<bool> haveChanged;    // and the player has not looked at the statistics since

    static void Add(const CurrentApplyBuffInfo& buff);
    static void Remove(const std::string& id);    // the newest of that thing
};
