#include "engine/ui/TutorialMask.h"

#include "engine/ui/Painter.h"

LAYOUT(TutorialMask, size, hole);

void TutorialMask::SetMaskPosition(float holeSize, float posX, float posY)
{
    size = holeSize;
    hole = {posX, posY};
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
