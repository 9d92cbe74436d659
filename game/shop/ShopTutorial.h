#pragma once

#include "game/tables/ChestType.h"

// The tutorial that introduces the shop. The player receives enough gems for a premium chest, and an arrow points the way to it. The player
// can't close the shop before tapping a chest. If the chest contains a costume item, CostumeTutorial follows.
class ShopTutorial
{
public:
    // Returns true once the tutorial has begun, or if the player already has a chest or a ticket to use in the shop. Until then, the main
    // screen has no shop button.
    static bool HasBegun();
    static bool IsPending();    // whether the main tutorial has yet to start this one
    static void Begin();        // gives the player the gems; does nothing if called again

    // The shop reports these events to the tutorial.
    static bool EnterPage();                  // the shop opens; returns true if it must scroll to the chests
    static void TouchChest();                 // the player has tapped the button of a chest
    static void OpenChest(ChestType type);    // a chest opens

private:
    static void End();
};
