#pragma once

#include "engine/objects/Object.h"

// Of a figure, in the world. What has no model is as large as its scale.
struct ObjectBounds
{
    explicit ObjectBounds(const Object& figure);

    Vector3 size, middle;
};

// How the camera stands before whom a moment is about: a third of the picture's height is theirs, one sees their face, and nothing stands
// in between.
struct CloseUp
{
    static constexpr float FieldOfView = 50;
    static constexpr Vector3 Angles{9, 0, 0};    // how the camera looks at them, from that side

    explicit CloseUp(const Object& figure, std::vector<Vector3> way = {});    // who moves is seen all along their way

    float heading = 0;      // from where one looks at them, in degrees; 0 is the usual one
    Vector3 position{0};    // of the camera, from them
};
