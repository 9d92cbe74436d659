#pragma once

#include "engine/layout/Layout.h"

// Turns mill sails and wheels about their own z, each at a speed of its own.
class WindmillRotator : public Component
{
public:
    float rotateSpeedMax = 10;    // degrees a second
    float rotateSpeedMin = 3;
    bool randomize = true;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    float _rotateSpeed = 0;
};

// Follows something along one line only: up and down beside a wheel, to and fro under a swing.
class ProjectLink : public Component
{
public:
    Ref<Object> target;
    Vector3 normalAxis{0};    // the line's direction
    Vector3 offset{0};        // and a place on it

protected:
    void OnUpdate() override;
};

// Glows and fades, like what grows in the quarry.
class circular_animate : public Component
{
protected:
    void OnUpdate() override;
};
