#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/progression/TutorialGuide.h"

// The tutorial for the first session. The player collects a heart, summons the dog, levels up an area and its character, and unlocks a
// constellation and the second area. After that, missions introduce photos, rewarded ads and skills. Each step ends at a particular
// TutorialMoment. Until then, TutorialGuide shows the player what to tap.
class MainTutorial
{
public:
    static void Reached(TutorialMoment moment);    // ends the current step if this is the moment it is waiting for
    static bool HasReached(TutorialStep step);     // also true once the tutorial is over

    // Skips steps that the player has already done. Call this only while no popup is open: it assumes that the player has closed any list
    // that a step asks them to close.
    static void GoOn();

    static void MissionsOpened();                    // ends the current step if it waits for the player to open PopupMission
    static void MissionClaimed(int nextMission);     // begins the steps that introduce what the next mission needs
    static TutorialStep FirstStepAt(int mission);    // the first step that GoOn doesn't skip during the mission with this index

    static void Finish(SaveUserInfo& save);    // also ends the shop and costume tutorials
};
