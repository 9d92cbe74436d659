#pragma once

#include "engine/base/ResetOnRestart.h"
#include "game/core/SaveUserInfo.h"

// The buffs that the player has gained most recently, newest first. PopupStatistics shows them.
class RecentBuffs
{
public:
    static inline ResetOnRestart<bool> haveChanged;    // true if the player has gained a buff since last opening PopupStatistics

    static void Add(const CurrentApplyBuffInfo& buff);
    static void Remove(const std::string& id);    // removes only the newest buff with this id
};
