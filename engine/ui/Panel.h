#pragma once

#include "engine/ui/Widget.h"

// A window onto what lies below it in the tree: cuts it off at its edges, or lets it fade there. What it shows sorts, scales and fades as
// one.
class Panel : public Widget
{
public:
    bool isClipping = true;
    Vector2 softness{0};    // how far from its edges things fade
    Vector2 centre{0};      // where its window lies, seen from its object

    Vector2 ClipOffset() const { return _clipOffset; }    // moves the window on top of that

    void SetClipOffset(Vector2 offset);

    Rect ClipArea() const;                          // seen from its object
    std::array<Vector3, 4> WorldCorners() const;    // bottom left, top left, top right, bottom right

    // Calls whenever the window moves over the content, until the listener is destroyed or leaves.
    void ListenClipMove(Component* listener, std::function<void()> call);
    void LeaveClipMove(Component* listener);

private:
    Vector2 _clipOffset{0};
    std::vector<std::pair<Ref<Component>, std::function<void()>>> _listeners;
};
