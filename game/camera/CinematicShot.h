#pragma once

#include "game/camera/CameraTransitions.h"

// An animated piece of a sequence that carries the camera with it. Its model has a bone "Camera"; its clip moves that and tells its moments, as keyframe
// events: OnMoment, OnEffect, OnCompleted.
//
//     <Model id="explosionShot" model="SummonsExplosionShot" class="Animator CinematicShot" effect="SummonsExplosion" active="false"/>
class CinematicShot : public Component
{
public:
    std::string effect;    // begins at OnEffect …
    std::string bone;      // … on this bone, else where the shot stands

    float fieldOfView = 55;

    Task Play();    // from its beginning, until it is completed

    CamInfo CameraPlace() const;

    bool HasHappened() const { return _hasHappened; }    // what the others wait for

    void OnMoment() { _hasHappened = true; }

    void OnEffect();

    void OnCompleted() { _isDone = true; }

private:
    bool _hasHappened = false;
    bool _isDone = false;
};
