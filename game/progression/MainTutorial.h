#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/progression/TutorialGuide.h"

// The first evening: a heart, the dog, a farm that grows, a figure that gets its lines, the pond; then wishes, until everything has been met.
// Each step waits for its moment, and the guide leads there for as long as it can be done.
class MainTutorial
{
public:
    static void Reached(TutorialMoment moment);
    static bool HasReached(TutorialStep step);    // or it is all over
    static void GoOn();                           // in the garden, with all lists closed: what is done already needs no guide

    static void MissionsOpened();
    static void MissionClaimed(int nextMission);
    static TutorialStep FirstStepAt(int wish);    // no earlier one is left by then

    static void Finish(SaveUserInfo& save);    // with all that hangs on it
};
