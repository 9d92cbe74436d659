#pragma once

#include "game/core/TutorialSteps.h"

// The first thing that a player makes: Twill gets work, the machine hops out of the ground, and a scarecrow comes out of it. Features say
// when a step is done.
class MakingTutorial
{
public:
    static void OnGameStart(bool isFirstRun);    // when the garden starts: what was interrupted counts as done
    static void Begin();                         // with the first planet; only once
    static void End();                           // from now on all the folk can have work

    static bool IsAt(MakingTutorialStep step);
    static bool Pass(MakingTutorialStep step);    // to the next one; false when it wasn't there

    // The first job holds just what the first thing needs.
    static void PrepareJob(const std::string& humanId);

    static bool HasBegun();    // crafting is there
};
