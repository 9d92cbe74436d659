#include "engine/ui/Box.h"

#include "engine/ui/Painter.h"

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

void Box::OnDraw(Painter& painter) const
{
    Draw(painter, colour, edgeColour, edge);
}

void Box::Draw(Painter& painter, const Colour& faceColour, const Colour& stripColour, float stripHeight) const
{
    const Rect area = Area();
    Painter::BoxLook look{corner, faceColour, stripHeight, stripColour.alpha > 0 ? stripColour : faceColour.Darker(0.78f),
                          shadow, shadowAlpha};
    if (border > 0)
    {
        painter.DrawBox(area.Expanded(border), {corner + border, borderColour, stripHeight, borderColour, shadow, shadowAlpha});
        look.shadow = 0;
    }
    painter.DrawBox(area, look);
}
