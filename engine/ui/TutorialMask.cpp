#include "engine/ui/TutorialMask.h"

#include "engine/ui/Painter.h"

LAYOUT(TutorialMask, size, hole, arrow);

void TutorialMask::SetMaskPosition(float holeSize, float posX, float posY)
{
    size = holeSize;
    hole = {posX, posY};
    if (!arrow)
        return;
    const bool isAbove = posY < 0;
    arrow->SetLocalPosition({posX, posY + (isAbove ? size : -size) / 2, 0});
    arrow->SetLocalAngles({0, 0, isAbove ? 0 : 180});
}

void TutorialMask::OnDraw(Painter& painter) const
{
    constexpr Rect dark{0.01f, 0.01f, 0.02f, 0.02f};    // a corner of the picture, which is all dark
    constexpr float far = 4000;
    const Atlases::Found picture = Atlases::Find("img_hole");
    const Rect inside = Rect::Around(hole, Vector2(size));
    painter.DrawSprite(picture, inside, colour);
    for (const Rect& around : {Rect{-far, inside.top, far, far}, Rect{-far, -far, far, inside.bottom},
                               Rect{-far, inside.bottom, inside.left, inside.top}, Rect{inside.right, inside.bottom, far, inside.top}})
        painter.DrawSprite(picture, around, colour, dark);
}
