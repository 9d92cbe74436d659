#pragma once

#include "engine/layout/Layout.h"

// Rotates its object about the z axis, for windmill sails and wheels.
class WindmillRotator : public Component
{
public:
    float rotateSpeedMax = 10;    // degrees per second
    float rotateSpeedMin = 3;
    bool randomize = true;    // if false, the speed is always rotateSpeedMax

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    float _rotateSpeed = 0;
};

// Makes its object follow `target`, but only along a straight line, for example up and down.
class ProjectLink : public Component
{
public:
    Ref<Object> target;
    Vector3 normalAxis{0};    // direction of the line
    Vector3 offset{0};        // in world space; added after projecting the target's position onto the line

protected:
    void OnUpdate() override;
};

// Makes the glow of its model pulse.
class circular_animate : public Component
{
protected:
    void OnUpdate() override;
};
