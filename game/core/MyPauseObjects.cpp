/*
 * Stops and restores animation, movement, particles and tasks when MyPauseObject reports a change.
 * The actor class and the two Animator classes save the old state on a pause and write it back
 * afterwards. Their calls must therefore alternate: a second pause in a row would save the stopped
 * state. The particle and flock classes save nothing.
 */
#include "game/core/MyPauseObjects.h"

#include "engine/layout/Layout.h"
#include "engine/render/Particles.h"

LAYOUT(MyPauseActorObject);
LAYOUT(MyPauseAnimatorObject);
LAYOUT(MyPauseAnimationObject);
LAYOUT(MyPauseParticleObject);
LAYOUT(MyPauseFlockChildObject, flockChild, animation);

void MyPauseActorObject::OnCreate()
{
    _pathAgent = GetComponent<PathAgent>();
    _animator = GetComponent<Animator>();
}

void MyPauseActorObject::OnChangePause(bool pause)
{
    if (pause)
    {
        // Saves the old value and stops the agent in one step. A missing component is skipped, but
        // the tasks are still paused.
        if (_pathAgent)
            _couldMove = std::exchange(_pathAgent->mayMove, false);
        if (_animator)
            _animatorSpeed = std::exchange(_animator->speed, 0);
        Tasks::Pause(Tag());
        return;
    }
    if (_pathAgent)
        _pathAgent->mayMove = _couldMove;
    if (_animator)
        _animator->speed = _animatorSpeed;
    Tasks::Resume(Tag());
}

void MyPauseAnimatorObject::OnCreate()
{
    _animator = GetComponent<Animator>();
}

void MyPauseAnimatorObject::OnChangePause(bool pause)
{
    if (!_animator)
        return;
    if (pause)
        _speed = std::exchange(_animator->speed, 0);
    else
        _animator->speed = _speed;
}

void MyPauseAnimationObject::OnCreate()
{
    _animation = GetComponent<Animator>();
}

void MyPauseAnimationObject::OnChangePause(bool pause)
{
    if (!_animation)
        return;
    // Must come before SetEnabled() below, which would make this false.
    if (pause)
        _wasEnabled = _animation->IsEnabled();
    _animation->SetEnabled(!pause && _wasEnabled);
}

void MyPauseParticleObject::OnChangePause(bool pause)
{
    auto* particles = GetComponent<Particles>();
    // Stopped particles aren't paused here, so IsPaused() doesn't select them for resuming later.
    if (particles && pause && particles->IsPlaying())
        particles->Pause();
    else if (particles && !pause && particles->IsPaused())
        particles->Resume();
}

void MyPauseFlockChildObject::OnChangePause(bool pause)
{
    if (flockChild)
        flockChild->SetEnabled(!pause);
    if (animation)
        animation->SetEnabled(!pause);
}
