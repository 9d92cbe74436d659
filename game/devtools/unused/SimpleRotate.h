#pragma once

#include "engine/objects/World.h"

// A component that rotates its object at a constant speed.
class SimpleRotate : public Component
{
public:
    Vector3 _axis{0, 1, 0};    // in the object's local space
    float _speed = 1;          // degrees per frame

protected:
    void OnUpdate() override;
};
