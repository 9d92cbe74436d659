#include "engine/ui/Box.h"

LAYOUT(Box, corner, edge, edgeColour, border, borderColour, shadow, shadowAlpha, padding);

std::optional<Vector2> Box::NaturalSize() const
{
    if (padding == Vector2(0))
        return {};

    Vector2 content(0);
    for (const Object* child : Owner()->Children())
        if (const Widget* widget = child->IsActive() ? child->GetComponent<Widget>() : nullptr)
            if (widget->width >= 0 && widget->height >= 0 && !widget->IsFilling())
                content = glm::max(content, widget->Size() * Vector2(child->LocalScale()));
    return content + padding * 2.0f;
}
