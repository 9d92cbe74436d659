#pragma once

#include "game/core/TutorialSteps.h"

// The first journey. As soon as a lab reaches the first planet, the guide leads there, the stars for it are a gift, and the Dog may go.
class ExplorationTutorial
{
public:
    static void Begin();                 // when a lab has closed
    static void OnPlanetListOpened();    // their page is open
    static void OnPlanetOpened(const std::string& planetId);
    static void End();

    static bool IsAt(ExplorationTutorialStep step);
};
