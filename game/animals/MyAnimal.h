#pragma once

#include "engine/input/Gestures.h"
#include "engine/motion/Animator.h"
#include "engine/paths/PathAgent.h"
#include "game/animals/MyWayPoint.h"
#include "game/core/MyPauseObjects.h"
#include "game/tables/AnimalTable.h"

// An animal that the sky has let down. It strolls over the island, rests, eats and meets the folk; the record keeps where it is.
// A feature that needs it takes an ActorHold: it begins nothing new meanwhile, and its place isn't kept.
class MyAnimal : public Component
{
public:
    void Setup(const AnimalInfo& info, int slot);    // of the record

    const std::string& AnimalId() const { return _info.AnimalId; }

    const AnimalInfo& Info() const { return _info; }

    int Idx() const { return _slot; }    // -1 once it is put away

    Vector3 ModelSize() const { return _modelSize; }

    void SetVisible(bool isVisible);    // it goes on meanwhile
    void SetMotion(MyAnimalMotion motion);
    void Jump();
    Task CoMoveTo(Vector3 position);     // on foot
    Task CoSettle(Ref<Object> place);    // the last step to a place, and the turn

    Object* Billboard() const;    // what floats over it: one thing at a time
    Vector3 OverHead() const;     // its place there
    void StandStill();            // stands still
    void Keep();                  // goes home, when whoever is with it has finished

protected:
    void OnUpdate() override;

private:
    void KeepPlace() const;
    void CallNextRandomAction();
    void OnSelect(const Gestures::Finger& finger);
    Task _play(Ref<MyWayPoint> point);
    Task _meet(Ref<class MyHumanController> human, Ref<MyWayPoint> point);
    Task _wander();
    Task _leave();

    AnimalInfo _info;
    int _slot = -1;
    Vector3 _modelSize{1};
    Ref<MyWayPoint> _point;    // where it is or goes
    TaskHandle _playing;
    bool _hasTurnedRound = false;    // as others stood in its way

    Ref<Animator> _animator;
    Ref<PathAgent> _pathAgent;
    Ref<MyPauseActorObject> _pause;
};
