#include "engine/ui/Anchor.h"

#include "engine/ui/Canvas.h"

LAYOUT(Anchor, side, relativeOffset, offset);

void Anchor::OnEnable()
{
    Update();
}

void Anchor::OnLateUpdate()
{
    Update();
}

void Anchor::Update()
{
    const Widget* around = Owner()->Parent() ? Owner()->Parent()->GetComponent<Widget>() : nullptr;
    const Rect area = around ? around->Area() : Rect::FromCentre({}, Canvas::ScreenSize());

    static constexpr std::array<Vector2, 9> points{Vector2(0, 0), {0, 0.5f}, {0, 1},    {0.5f, 1},   {1, 1},
                                                   {1, 0.5f},     {1, 0},    {0.5f, 0}, {0.5f, 0.5f}};
    const Vector2 point = points[static_cast<size_t>(side)] + relativeOffset;
    const Vector3 place(Vector2(area.left, area.bottom) + area.Size() * point + offset, Owner()->LocalPosition().z);
    if (place != Owner()->LocalPosition())
        Owner()->SetLocalPosition(place);
}
