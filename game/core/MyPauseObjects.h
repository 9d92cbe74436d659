#pragma once

#include "engine/motion/Animator.h"
#include "engine/paths/PathAgent.h"
#include "game/core/MyPauseObject.h"

// What stands still with the world, beside it on its object: somebody who walks and moves, with the tasks under this component's tag.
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
    bool _couldMove = true;
    float _animatorSpeed = 1;
};

// Whatever plays clips.
class MyPauseAnimatorObject : public MyPauseObject
{
protected:
    void OnCreate() override;
    void OnChangePause(bool pause) override;

private:
    Ref<Animator> _animator;
    float _speed = 1;
};

// The same by switching it off: it keeps its place in the clip, whoever sets its speed meanwhile.
class MyPauseAnimationObject : public MyPauseObject
{
protected:
    void OnCreate() override;
    void OnChangePause(bool pause) override;

private:
    Ref<Animator> _animation;
    bool _wasEnabled = true;
};

// Sparks and smoke. What had ended stays so.
class MyPauseParticleObject : public MyPauseObject
{
protected:
    void OnChangePause(bool pause) override;
};

// One of a flock. Going on switches both on, whatever they were before.
class MyPauseFlockChildObject : public MyPauseObject
{
public:
    Ref<Component> flockChild;
    Ref<Animator> animation;

protected:
    void OnChangePause(bool pause) override;
};
