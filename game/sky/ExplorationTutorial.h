#pragma once

#include "game/core/TutorialSteps.h"

// The tutorial for the first exploration of a planet. It starts when a lab has unlocked the first planet. The player is given the stars to
// open this planet, and then guided through sending an animal there.
class ExplorationTutorial
{
public:
    static void Begin();                                        // call when the player has closed a lab
    static void OnPlanetListOpened();                           // call when the player has opened the planet list
    static void OnPlanetOpened(const std::string& planetId);    // call when the player has opened a planet
    static void End();

    static bool IsAt(ExplorationTutorialStep step);
};
