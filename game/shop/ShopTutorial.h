#pragma once

#include "game/tables/ChestType.h"

// The first shopping. Whoever has found their way around gets some gems, enough for a starry chest, and the guide leads there. Nobody
// leaves the page before having touched a chest, and then something to wear may want to be put on.
class ShopTutorial
{
public:
    static bool HasBegun();     // so the shop has its button; also for whoever has something to open there already
    static bool IsPending();    // this evening, still
    static void Begin();        // gives the gems, once

    static bool EnterPage();    // whether it is the first visit: the chests have to be in sight
    static void TouchChest();
    static void OpenChest(ChestType type);    // a wooden one rarely holds something to wear: nobody is led on from there

private:
    static void End();
};
