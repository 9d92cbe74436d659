#pragma once

#include "tools/sculptor/Shape.h"
#include "tools/sculptor/Words.h"

// A shape as written in a .clay file, such as "ball 0 1 0 .5", with the modifiers that follow it.
struct Form
{
    Shape shape;
    Vector3 middle{0};               // the point about which "turn" rotates the shape
    std::vector<Vector2> profile;    // radius and height of each point, for a Turned shape
    std::vector<Vector4> rope;       // the points of a rope, each with its radius
    bool isSoft = false;             // true if the profile, rope or outline is smoothed

    // Returns true if the next word begins a shape. A surface can have the same name as a kind of shape: "plate 0 0 0 …" is a shape, but
    // "plate #FFFFFF" is a surface.
    static bool IsNext(const Words& words);

    static Form Read(Words& words);
    bool ReadModifier(Words& words);    // reads a modifier such as "k .1", "cut" or "turn 0 90 0"; returns false if there is none

    std::vector<Shape> Shapes() const;    // a single shape, or the segments of a rope
};

// Returns a rotation about z, then x, then y, around the point `about`.
glm::mat4x3 Turned(Vector3 degrees, Vector3 about = Vector3(0));
