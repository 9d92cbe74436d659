#include "engine/ui/TutorialMask.h"

#include "engine/render/Sprites.h"
#include "engine/ui/Painter.h"

LAYOUT(TutorialMask, hole, size, corner, arrow);

void TutorialMask::SetMaskPosition(Vector2 place, Vector2 holeSize, float holeCorner, bool isArrowBeside)
{
    // Round the values, so that the edges of the hole lie on pixel boundaries. Otherwise, thin gaps would show between the dark areas.
    size = 4.0f * glm::round(holeSize / 4.0f);
    hole = 2.0f * glm::round(place / 2.0f);
    corner = 2 * std::round(std::min({holeCorner, size.x / 2, size.y / 2}) / 2);
    if (!arrow)
        return;
    const Vector2 side = isArrowBeside ? Vector2(place.x < 0 ? 1 : -1, 0) : Vector2(0, place.y < 0 ? 1 : -1);
    arrow->SetLocalPosition(Vector3(hole + side * size / 2.0f, 0));
    arrow->SetLocalAngles({0, 0, glm::degrees(std::atan2(-side.x, side.y))});
}

std::array<Rect, 4> TutorialMask::AreasAroundHole() const
{
    constexpr float far = 4000;
    const Rect inside = Rect::FromCentre(hole, size);
    return {Rect{-far, inside.top, far, far}, Rect{-far, -far, far, inside.bottom}, Rect{-far, inside.bottom, inside.left, inside.top},
            Rect{inside.right, inside.bottom, far, inside.top}};
}

void TutorialMask::OnDraw(Painter& painter) const
{
    constexpr Rect dark{0.01f, 0.01f, 0.02f, 0.02f};    // a corner of the image, where it is completely dark
    const SpriteData& image = *Sprites::Find("img_hole");
    for (const Rect& around : AreasAroundHole())
        painter.DrawSprite(image, around, colour, dark);

    const Rect inside = Rect::FromCentre(hole, size);
    constexpr float softness = 24;
    constexpr Colour light{1, 0.96f, 0.86f, 0.14f};    // brightens the hole a little, so that dark widgets stand out, too
    painter.DrawBox(inside.Expanded(-softness), {.corner = corner - softness, .colour = light});

    // The image is dark with a round hole. Its four quarters become the rounded corners of the mask's hole, and its middle is stretched
    // between them.
    const std::array columns{inside.left, inside.left + corner, inside.right - corner, inside.right};
    const std::array rows{inside.bottom, inside.bottom + corner, inside.top - corner, inside.top};
    constexpr std::array parts{0.0f, 0.499f, 0.501f, 1.0f};
    for (size_t column = 0; column < 3; ++column)
        for (size_t row = 0; row < 3; ++row)
            if (const Rect area{columns[column], rows[row], columns[column + 1], rows[row + 1]}; !area.IsEmpty())
                painter.DrawSprite(image, area, colour, {parts[column], parts[row], parts[column + 1], parts[row + 1]});
}
