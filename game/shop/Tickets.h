#pragma once

#include "engine/tasks/Task.h"
#include "game/core/GameTypes.h"

// Film tickets that were bought, and the monthly ticket for gems.
class Tickets
{
public:
    // The server knows how many are left, and how long it lasts. A monthly ticket that only it knew of brings its gems of this day.
    static Task Check(std::function<void(std::vector<RewardInfo>)> onDailyCash);
};
