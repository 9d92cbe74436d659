#pragma once

#include "game/animals/MyAnimal.h"
#include "game/humans/MyHumanController.h"
#include "game/rules/OwedGain.h"

ENUM(InteractionType, Loving, Surprise, YesYes)

// The little scenes that an animal plays with one of the folk. Both are told in one task: however that ends, both are free and nothing stays
// behind.
class AnimalMeeting
{
public:
    static Task Play(Ref<MyAnimal> animal, Ref<MyHumanController> human, Ref<MyWayPoint> place, InteractionType type);
    static Task Welcome(Ref<MyAnimal> animal, Ref<MyHumanController> human, Ref<MyWayPoint> place);    // the first of all animals

    static void Give(MyAnimal& animal, GameMoneyType type);    // what it brings along, in five portions

private:
    static Task _greet(Ref<MyAnimal> animal, Ref<MyHumanController> human, Ref<MyWayPoint> place, InteractionType type);
    static Task _surprise(Ref<MyAnimal> animal, Ref<MyHumanController> human, Ref<MyWayPoint> place);
};
