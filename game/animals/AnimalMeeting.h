#pragma once

#include "game/animals/MyAnimal.h"
#include "game/humans/MyHumanController.h"
#include "game/rules/PendingGain.h"

// How a character reacts to an animal. Loving gives the player hearts, YesYes gives stars, and Surprise gives nothing.
ENUM(InteractionType, Loving, Surprise, YesYes)

// Meetings (or interactions) between animals and characters. Each meeting is a single coroutine. When it ends, even early, its visual
// effects disappear.
class AnimalMeeting
{
public:
    // Sends a character to an animal that is waiting at `place`, as soon as no other feature needs the character. Returns the character's
    // action, which expires when the meeting ends. Until then, the caller must hold the animal (ActorHold).
    static std::weak_ptr<MyActionBase> Invite(MyAnimal& animal, MyHumanController& human, MyWayPoint& place, InteractionType type);

    // Plays the meeting for the player's first animal. This meeting is longer than others, and gives hearts. The animal first walks to
    // `place`.
    static Task Welcome(Ref<MyAnimal> animal, Ref<MyHumanController> human, Ref<MyWayPoint> place);

    static void Give(MyAnimal& animal, GameMoneyType type);    // gives the player the hearts or stars for a meeting, in five parts
};
