#pragma once

#include "engine/ui/Box.h"

// A line between two points, such as two stars of a constellation. The points are in the local space of the line's parent.
//
//     Create<ConnectorLine>(pivot)->Join(first->LocalPosition(), second->LocalPosition());
class ConnectorLine : public Box
{
public:
    float thickness = 4;

    void Join(Vector2 from, Vector2 to);
};
