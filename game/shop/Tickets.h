#pragma once

#include "engine/tasks/Task.h"

// Film tickets that were bought, and the monthly ticket for gems.
class Tickets
{
public:
    static Task Check();    // the server knows how many are left, and how long it lasts
};
