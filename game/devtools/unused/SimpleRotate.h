#pragma once

#include "engine/objects/World.h"

// Turns its object steadily.
class SimpleRotate : public Component
{
public:
    Vector3 _axis{0, 1, 0};    // of the object itself
    float _speed = 1;          // degrees a frame

protected:
    void OnUpdate() override;
};
