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

    // Skips steps that the player has already done. Call this only while no popup is open, because it also skips steps that wait for a list
    // to close.
    static void GoOn();

    static void MissionsOpened();                    // called when PopupMission opens
    static void MissionClaimed(int nextMission);     // begins the steps that introduce what the next mission needs
    static TutorialStep FirstStepAt(int mission);    // the earliest step that is possible during the mission with this index

    static void Finish(SaveUserInfo& save);    // also ends the shop and costume tutorials
};
