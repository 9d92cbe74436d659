#pragma once

// What animals cost.
class AnimalRules
{
public:
    static double GetRecallAnimalHeartValue();    // to call the next one into the garden; each call is dearer
};
