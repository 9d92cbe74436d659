#include "engine/ui/TutorialMask.h"

#include "engine/picture/Sprites.h"
#include "engine/ui/Painter.h"

LAYOUT(TutorialMask, size, hole, arrow);

void TutorialMask::SetMaskPosition(float holeSize, float posX, float posY)
{
    size = 4 * std::round(holeSize / 4);    // its edges lie between pixels, or they would shine through
    hole = 2.0f * glm::round(Vector2(posX, posY) / 2.0f);
    if (!arrow)
        return;
    const bool isAbove = posY < 0;
    arrow->SetLocalPosition({posX, posY + (isAbove ? size : -size) / 2, 0});
    arrow->SetLocalAngles({0, 0, isAbove ? 0 : 180});
}

std::array<Rect, 4> TutorialMask::Around() const
{
    constexpr float far = 4000;
    const Rect inside = Rect::Around(hole, Vector2(size));
    return {Rect{-far, inside.top, far, far}, Rect{-far, -far, far, inside.bottom}, Rect{-far, inside.bottom, inside.left, inside.top},
            Rect{inside.right, inside.bottom, far, inside.top}};
}

void TutorialMask::OnDraw(Painter& painter) const
{
    constexpr Rect dark{0.01f, 0.01f, 0.02f, 0.02f};    // a corner of the picture, which is all dark
    const SpriteData& picture = *Sprites::Find("img_hole");
    painter.DrawSprite(picture, Rect::Around(hole, Vector2(size)), colour);
    for (const Rect& around : Around())
        painter.DrawSprite(picture, around, colour, dark);
}
