#pragma once

#include "engine/base/Enum.h"

ENUM(TutorialMoment, AreaListOpened, AreaLevelledUp, AreaOpened, AreaListClosed, HumanLevelledUp, AnimalListOpened, AnimalSeen,
     AnimalCalled, MakingWentOn, ConstellationListOpened, ConstellationOpened, ConstellationLabOpened, ConstellationLabClosed,
     ConstellationListClosed, PlanetOpened)

// Takes new players by the hand at moments that features tell it. It has nothing to say yet.
class TutorialGuide
{
public:
    static void Reached(TutorialMoment) {}
};
