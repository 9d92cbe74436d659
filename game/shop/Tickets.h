#pragma once

#include "engine/tasks/Task.h"
#include "game/core/GameTypes.h"

// Synchronises the player's ad-skip tickets and gem ticket with the server.
class Tickets
{
public:
    // Asks the server how many ad-skip tickets the player has and when the gem ticket expires, and writes both to the save. If the server
    // knows of a gem ticket that wasn't in the save, gives the player today's gems and passes them to `onDailyCash`, so that the caller can
    // show them.
    static Task Check(std::function<void(std::vector<RewardInfo>)> onDailyCash);
};
