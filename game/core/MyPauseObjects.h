#pragma once

#include "engine/motion/Animator.h"
#include "engine/paths/PathAgent.h"
#include "game/core/MyPauseObject.h"

// Pauses a character or an animal: stops the PathAgent and the Animator on the same object, and all tasks that have this component's Tag().
class MyPauseActorObject : public MyPauseObject
{
public:
    TaskTag Tag() const { return this; }

protected:
    void OnCreate() override;
    void OnChangePause(bool pause) override;

private:
    Ref<PathAgent> _pathAgent;
    Ref<Animator> _animator;

    // The state before the pause
    bool _couldMove = true;
    float _animatorSpeed = 1;
};

// Pauses the Animator on the same object by setting its speed to 0.
class MyPauseAnimatorObject : public MyPauseObject
{
protected:
    void OnCreate() override;
    void OnChangePause(bool pause) override;

private:
    Ref<Animator> _animator;
    float _speed = 1;
};

// Pauses the Animator on the same object by disabling it, so that the animation stands still even if other code changes the speed during
// the pause.
class MyPauseAnimationObject : public MyPauseObject
{
protected:
    void OnCreate() override;
    void OnChangePause(bool pause) override;

private:
    Ref<Animator> _animation;
    bool _wasEnabled = true;
};

// Pauses the Particles on the same object. Only resumes them if they were playing before.
class MyPauseParticleObject : public MyPauseObject
{
protected:
    void OnChangePause(bool pause) override;
};

// Pauses one animal in a flock by disabling both components below. After the pause, both are enabled, even if they were disabled before.
class MyPauseFlockChildObject : public MyPauseObject
{
public:
    Ref<Component> flockChild;    // the component that moves the animal
    Ref<Animator> animation;

protected:
    void OnChangePause(bool pause) override;
};
