#pragma once

#include "game/camera/CameraTransitions.h"

// An animated shot in a cinematic. The camera follows the model's "Camera" bone. The model's "Action" clip fires the keyframe events
// OnMoment, OnEffect and OnCompleted.
//
//     <Model id="explosionShot" model="SummonsExplosionShot" class="Animator CinematicShot" effect="SummonsExplosion" active="false"/>
class CinematicShot : public Component
{
public:
    std::string effect;    // name of the layout from which OnEffect creates the effect
    std::string bone;      // the bone that the effect follows; if empty, the effect stays at the shot's own object

    float fieldOfView = 55;

    Task Play();    // plays the clip from the start; ends when OnCompleted fires

    CamInfo CameraPlace() const;    // returns the view from the "Camera" bone

    bool HasHappened() const { return _hasHappened; }    // true after OnMoment, so that the cinematic can wait for this event

    void OnMoment() { _hasHappened = true; }

    void OnEffect();

    void OnCompleted() { _isDone = true; }

private:
    bool _hasHappened = false;
    bool _isDone = false;
};
