#pragma once

#include "engine/input/Gestures.h"
#include "engine/motion/Animator.h"
#include "engine/paths/PathAgent.h"
#include "game/animals/MyWayPoint.h"
#include "game/core/MyPauseObjects.h"
#include "game/tables/AnimalTable.h"

// An animal on the island. It walks from one MyWayPoint to the next, and rests, eats or meets a character at each. Its position is saved.
// While a feature holds it (ActorHold), the animal doesn't choose a new destination, and its position isn't saved.
class MyAnimal : public Component
{
public:
    void Setup(const AnimalInfo& info, int slot);    // `slot` is an index into SaveUserInfo::GotAnimalList

    const std::string& AnimalId() const { return _info.AnimalId; }

    const AnimalInfo& Info() const { return _info; }

    int Idx() const { return _slot; }    // index into SaveUserInfo::GotAnimalList; -1 while the animal is being removed

    Vector3 ModelSize() const { return _modelSize; }    // metres

    void SetVisible(bool isVisible);    // the animal carries on with its activity while hidden
    void SetMotion(MyAnimalMotion motion);
    void Jump();
    Task CoMoveTo(Vector3 position);     // walks to the position, or runs if it is far away
    Task CoSettle(Ref<Object> place);    // moves the animal to the exact position and rotation of `place` within half a second

    Object* Billboard() const;    // the heart or mood bubble over the animal; nullptr if there is none
    Vector3 OverHead() const;     // local position for a bubble over the animal
    void Keep();                  // removes the animal from the island once no feature holds it

    // Ends the current activity and makes the animal stand still. Hold it first (ActorHold), or it will set off again in the next frame.
    void StandStill();

protected:
    void OnUpdate() override;

private:
    void SavePosition() const;
    void CallNextRandomAction();
    void OnSelect(const Gestures::Finger& finger);
    Task _play(Ref<MyWayPoint> point);
    Task _meet(Ref<class MyHumanController> human, Ref<MyWayPoint> point);
    Task _wander();
    Task _leave();

    AnimalInfo _info;
    int _slot = -1;
    Vector3 _modelSize{1};
    Ref<MyWayPoint> _point;    // the waypoint reserved for this animal; empty if none was free, in which case the animal wanders about
    TaskHandle _playing;       // the current activity
    bool _hasChangedDestination = false;    // true if the animal gave up a blocked destination; it then keeps the next one in any case

    Ref<Animator> _animator;
    Ref<PathAgent> _pathAgent;
    Ref<MyPauseActorObject> _pause;
};
