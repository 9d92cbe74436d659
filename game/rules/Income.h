#pragma once

// What the garden earns in a second: hearts from the folk, stars from the areas.
class Income
{
public:
    static double GetAllHeartValue();
    static double GetAllStarValue();
    static double GetAllHeartValueOnlyPassive();    // without skills, films and subscriptions: what lasts while the player is away
    static double GetAllStarValueOnlyPassive();
};
