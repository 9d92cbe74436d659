#pragma once

#include "game/tables/MissionTable.h"

// The small wishes of the folk, one after the other. What the player does for the present one, features tell MissionRules.
class Missions
{
public:
    static std::string TextOf(const MissionInfo& wish);
    static double Reward(const MissionInfo& wish);    // stars, by what comes in now

    // Takes the reward, which still has to fly, and goes on to the next one.
    static double Claim();

    static bool CanLead(const MissionInfo& wish);    // there is a place where it can be done
    static void Lead(const MissionInfo& wish);

    static void Announce();    // the present one, beside its button; whoever it needs comes soon
};
