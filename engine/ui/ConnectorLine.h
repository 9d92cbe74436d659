#pragma once

#include "engine/ui/Box.h"

// Joins two points of the object above it, like the stars of a figure.
//
//     Create<ConnectorLine>(pivot)->Join(first->LocalPosition(), second->LocalPosition());
class ConnectorLine : public Box
{
public:
    float thickness = 4;

    void Join(Vector2 from, Vector2 to);
};
