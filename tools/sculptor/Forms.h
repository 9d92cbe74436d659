#pragma once

#include "tools/sculptor/Shape.h"
#include "tools/sculptor/Words.h"

// A shape as a list tells it: "ball 0 1 0 .5", and what is said of it afterwards.
struct Form
{
    Shape shape;
    Vector3 middle{0};               // it turns about this
    std::vector<Vector2> profile;    // radius and height, of what is turned on a wheel
    std::vector<Vector4> rope;       // its points, each with a radius
    bool isSoft = false;

    // "plate 0 0 0 …" begins a shape, "plate #FFFFFF" a surface that somebody called so.
    static bool IsNext(const Words& words);

    static Form Read(Words& words);
    bool ReadManner(Words& words);    // "k .1", "cut", "turn 0 90 0" …; false when the next word is none of these

    std::vector<Shape> Shapes() const;    // one, or the links of a rope
};

// Turned about z, then x, then y.
glm::mat4x3 Turned(Vector3 degrees, Vector3 about = Vector3(0));
