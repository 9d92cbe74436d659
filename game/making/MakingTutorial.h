#pragma once

#include "game/core/TutorialSteps.h"

// The crafting tutorial. The first character (Twill) gets a job, the crafting machine appears, and the player makes a scarecrow. The popups
// involved call Pass() when the player completes a step.
class MakingTutorial
{
public:
    // Called when the game starts. Ends the tutorial if it was interrupted. Begins it if the player has unlocked a planet but never had the
    // tutorial, except when the game runs on this device for the first time (`isFirstRun`).
    static void OnGameStart(bool isFirstRun);

    static void Begin();    // called when the player unlocks a planet; does nothing if the tutorial has already begun
    static void End();      // also unlocks the job of every character who has reached the required level

    static bool IsAt(MakingTutorialStep step);
    static bool Pass(MakingTutorialStep step);    // moves on to the next step; returns false if `step` isn't the current one

    // Called when the player opens the popup of a character's job. During the tutorial, gives the first character exactly the materials
    // that the recipe needs.
    static void PrepareJob(const std::string& humanId);

    static bool HasBegun();    // stays true once the tutorial has begun; before that, the player can't craft
};
