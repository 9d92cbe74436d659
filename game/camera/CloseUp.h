#pragma once

#include "engine/objects/Object.h"

// An object's bounds in world space. An object without a model counts as a box whose size is the object's scale.
struct ObjectBounds
{
    explicit ObjectBounds(const Object& object);

    Vector3 size, middle;
};

// A camera view that shows a subject close up. The subject is at most a third as tall as the screen, and faces the camera. If possible,
// nothing hides the subject.
struct CloseUp
{
    static constexpr float FieldOfView = 50;
    static constexpr Vector3 Angles{9, 0, 0};    // the camera's angles in degrees at a heading of 0

    // `path`: the positions that the subject will pass through while the camera follows it, or empty if the subject stays where it is. If
    // possible, nothing hides the subject at any of these positions.
    explicit CloseUp(const Object& subject, std::vector<Vector3> path = {});

    float heading = 0;      // the camera's heading in degrees; 0 is its heading in CameraMode::Default
    Vector3 position{0};    // the camera's position relative to the subject, before it is rotated by `heading`
};
