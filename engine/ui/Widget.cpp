#include "engine/ui/Widget.h"

LAYOUT(Widget, width, height, pivot, depth, alpha, colour, isTouchable, keepsDrag, onClick, onPress, onRelease, onHold);

Vector2 PivotPoint(Pivot pivot)
{
    const int index = static_cast<int>(pivot);
    return {static_cast<float>(index % 3) / 2, 1 - static_cast<float>(index / 3) / 2};
}

const Widget* Widget::SizeParent() const
{
    if (const Widget* first = GetComponent<Widget>(); first != this)
        return first;
    return Owner()->Parent() ? Owner()->Parent()->GetComponentInParent<Widget>() : nullptr;
}

bool Widget::IsFilling() const
{
    return width <= 0 && height <= 0 && !NaturalSize();
}

// A Stack asks its children for their sizes, and a child without a size of its own asks the Stack. To break this cycle, a nested call for
// the same widget returns only its `width` and `height`, or 0 where they aren't set.
Vector2 Widget::Size() const
{
    if ((width > 0 && height > 0) || _isMeasuring)
        return glm::max(Vector2(width, height), 0.0f);

    _isMeasuring = true;
    const std::optional<Vector2> natural = NaturalSize();
    const Widget* around = natural && width >= 0 && height >= 0 ? nullptr : SizeParent();
    const Vector2 outer = around ? around->Size() : Vector2(0);
    _isMeasuring = false;

    const Vector2 own = natural.value_or(outer);
    const auto pick = [](float wanted, float ownSize, float outerSize)
    {
        return wanted > 0 ? wanted : wanted == 0 ? ownSize : std::max(outerSize + wanted, 0.0f);
    };
    return {pick(width, own.x, outer.x), pick(height, own.y, outer.y)};
}

Rect Widget::Area() const
{
    const Vector2 size = Size();
    const Vector2 corner = -size * PivotPoint(pivot);
    return {corner.x, corner.y, corner.x + size.x, corner.y + size.y};
}

Rect Widget::AreaOnCanvas() const
{
    const Rect area = Area();
    Rect bounds{FLT_MAX, FLT_MAX, -FLT_MAX, -FLT_MAX};
    for (const Vector2 corner :
         {Vector2(area.left, area.bottom), Vector2(area.right, area.bottom), Vector2(area.left, area.top), Vector2(area.right, area.top)})
    {
        const Vector2 point = Owner()->ToWorld(Vector3(corner, 0));
        bounds = bounds.Union({point.x, point.y, point.x, point.y});
    }
    return bounds;
}

float Widget::VisibleAlpha() const
{
    if (!IsActiveInHierarchy() || !IsEnabled())
        return 0;
    float visible = 1;
    for (const Object* object = Owner(); object; object = object->Parent())
        for (const Widget* widget : object->GetComponents<Widget>())
            visible *= widget->alpha;
    return visible;
}

bool Widget::TakesTouch() const
{
    return isTouchable || onClick || onPress || onRelease || onHold;
}

void Widget::OnPress(bool isPressed)
{
    (isPressed ? onPress : onRelease)();
}

bool Widget::OnHold()
{
    onHold();
    return static_cast<bool>(onHold);
}
