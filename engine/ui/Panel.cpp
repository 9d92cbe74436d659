#include "engine/ui/Panel.h"

LAYOUT(Panel, isClipping, softness, centre);

void Panel::SetClipOffset(Vector2 offset)
{
    if (offset == _clipOffset)
        return;

    _clipOffset = offset;
    const auto listeners = _listeners;
    for (const auto& [listener, call] : listeners)
        if (listener)
            call();
}

Rect Panel::ClipArea() const
{
    const Rect area = Area();
    return Rect::FromCentre(area.Centre() + centre + _clipOffset, area.Size());
}

std::array<Vector3, 4> Panel::WorldCorners() const
{
    const Rect area = ClipArea();
    return {Owner()->ToWorld({area.left, area.bottom, 0}), Owner()->ToWorld({area.left, area.top, 0}),
            Owner()->ToWorld({area.right, area.top, 0}), Owner()->ToWorld({area.right, area.bottom, 0})};
}

void Panel::ListenClipMove(Component* listener, std::function<void()> call)
{
    LeaveClipMove(listener);
    _listeners.emplace_back(listener, std::move(call));
}

void Panel::LeaveClipMove(Component* listener)
{
    std::erase_if(_listeners, [&](const auto& known) { return !known.first || known.first == listener; });
}
