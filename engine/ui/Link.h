#pragma once

#include "engine/ui/Box.h"

// Joins two points of the object above it, like the stars of a figure.
//
//     Create<Link>(pivot)->Join(first->LocalPosition(), second->LocalPosition());
class Link : public Box
{
public:
    float thickness = 4;

    void Join(Vector2 from, Vector2 to);
};
