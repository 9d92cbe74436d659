#include "engine/ui/ConnectorLine.h"

LAYOUT(ConnectorLine, thickness);

void ConnectorLine::Join(Vector2 from, Vector2 to)
{
    const Vector2 offset = to - from;
    width = glm::length(offset) + thickness;
    height = thickness;
    corner = thickness / 2;
    Owner()->SetLocalPosition(Vector3((from + to) / 2.0f, 0));
    Owner()->SetLocalAngles({0, 0, glm::degrees(std::atan2(offset.y, offset.x))});
}
