#pragma once

#include "game/animals/MyAnimal.h"
#include "game/humans/MyHumanController.h"
#include "game/rules/PendingGain.h"

ENUM(InteractionType, Loving, Surprise, YesYes)

// The little scenes that an animal plays with one of the folk. Both are told in one task: however that ends, nothing stays behind.
class AnimalMeeting
{
public:
    // An animal waits at this place. Whoever lives there comes as soon as they can; the animal is needed until what this returns has expired.
    static std::weak_ptr<MyActionBase> Invite(MyAnimal& animal, MyHumanController& human, MyWayPoint& place, InteractionType type);

    static Task Welcome(Ref<MyAnimal> animal, Ref<MyHumanController> human, Ref<MyWayPoint> place);    // the first of all animals

    static void Give(MyAnimal& animal, GameMoneyType type);    // what it brings along, in five portions
};
