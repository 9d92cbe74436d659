#pragma once

#include "engine/ui/TutorialMask.h"

ENUM(TutorialMoment, HeartTouched, AreaListOpened, AreaLevelledUp, AreaOpened, AreaListClosed, HumanLevelledUp, AnimalListOpened,
     AnimalSeen, AnimalCalled, MakingWentOn, ConstellationListOpened, ConstellationOpened, ConstellationLabOpened, ConstellationLabClosed,
     ConstellationListClosed, PlanetOpened)

// Takes new players by the hand at moments that features tell it. So far it leads them to their first heart, and lets the first figure say thanks.
class TutorialGuide : public Component
{
public:
    static void Reached(TutorialMoment moment);

    Ref<TutorialMask> mask;
    Ref<Object> descLabel;

protected:
    void OnStart() override;

private:
    Task _leadToHeart();
};
