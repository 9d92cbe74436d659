#include "engine/ui/ProgressBar.h"

LAYOUT(ProgressBar, value, isVertical, fill);

void ProgressBar::OnEnable()
{
    Show();
}

void ProgressBar::OnLateUpdate()
{
    Show();
}

void ProgressBar::Show()
{
    if (!fill)
        return;
    const Vector2 size = Size();
    const float share = std::clamp(value, 0.0f, 1.0f);
    fill->Owner()->SetActive(share > 0);
    if (isVertical)
        fill->height = std::max(size.y * share, std::min(size.x, size.y));    // never so short that its round ends would be squeezed
    else
        fill->width = std::max(size.x * share, std::min(size.x, size.y));
    fill->pivot = isVertical ? Pivot::Bottom : Pivot::Left;
    const Rect area = Area();
    fill->Owner()->SetLocalPosition(isVertical ? Vector3(area.Centre().x, area.bottom, 0) : Vector3(area.left, area.Centre().y, 0));
}
