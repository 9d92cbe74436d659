#pragma once

#include "engine/ui/Widget.h"

// A rectangle that clips its descendants, or fades them out at its edges. It doesn't clip children with a negative `depth`, because
// these lie behind the panel.
class Panel : public Widget
{
public:
    bool isClipping = true;
    Vector2 softness{0};    // width of the fade at the edges; 0 for sharp edges
    Vector2 centre{0};      // offset of the clip area from the widget's own area

    Vector2 ClipOffset() const { return _clipOffset; }    // returns how far scrolling has moved the clip area relative to the object

    void SetClipOffset(Vector2 offset);

    Rect ClipArea() const;                          // returns the clip area in the object's local space
    std::array<Vector3, 4> WorldCorners() const;    // returns the corners of the clip area: bottom left, top left, top right, bottom right

    // Runs the callback whenever the content scrolls, until the listener is destroyed or passed to LeaveClipMove.
    void ListenClipMove(Component* listener, std::function<void()> call);
    void LeaveClipMove(Component* listener);

private:
    Vector2 _clipOffset{0};
    std::vector<std::pair<Ref<Component>, std::function<void()>>> _listeners;
};
