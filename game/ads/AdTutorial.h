#pragma once

// The first unicorn that comes by: the guide leads to it, and its hearts are a present.
class AdTutorial
{
public:
    static bool IsAwaited();    // until the present has been taken
    static void TakePresent();
};
