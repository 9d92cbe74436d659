#pragma once

#include "engine/base/Rect.h"
#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"

class Painter;

ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

// A rectangle of the interface: what everything in the toolkit has in common. Places and sizes are in units of the canvas.
//
// Order: an object lies above its parent and above its earlier siblings. `depth` lifts it, with everything below it in the tree, over its
// siblings; a negative one puts it behind its parent.
//
// Touch: a widget takes the player's fingers when it says what to do with them (onClick="OnTab(2)") or isTouchable. The topmost one gets them.
// What nobody can see (alpha 0, or cut off by a panel) takes none. A class that wants to know more overrides OnPress, OnDrag and so on;
// all widgets of the touched object are told.
class Widget : public Component
{
public:
    float width = 0;                    // 0 is its own size: a picture's, a text's, else that of the widget around it.
    float height = 0;                   // Negative is the size of the widget around it, less this.
    ::Pivot pivot = ::Pivot::Center;    // which of its points lies at its object's place
    int depth = 0;
    float alpha = 1;    // also for everything below it in the tree
    Colour colour;

    bool isTouchable = false;
    bool keepsDrag = false;    // a drag that begins here scrolls nothing
    Action onClick;
    Action onPress, onRelease;
    Action onHold;    // half a second without moving; then no click follows

    Tween FadeTo(float to, double seconds) { return Tween::Change(this, &Widget::alpha, to, seconds); }

    Vector2 Size() const;
    Rect Area() const;             // seen from its object
    Rect AreaOnCanvas() const;     // what it covers there
    float VisibleAlpha() const;    // with everything above it in the tree; 0 when switched off
    bool TakesTouch() const;
    const Widget* SizeParent() const;    // whose size this one can take: on its own object or on the nearest above
    bool IsFilling() const;              // has no size but that one

protected:
    // For a width or height of 0. None: as the widget around it.
    virtual std::optional<Vector2> NaturalSize() const { return {}; }

    virtual void OnDraw(Painter&) const {}

    virtual void OnPress(bool isPressed);    // pressed, released

    virtual void OnClick() { onClick(); }

    virtual bool OnHold();    // whether it did anything

    virtual void OnDrag(Vector2) {}    // by how much the finger has moved on the canvas

    virtual void OnHover(bool) {}    // a mouse has come or gone

    virtual void Adjust(glm::mat4x3&) const {}    // where this and what is below it is drawn, other than where it is

private:
    friend class Canvas;
    friend class TouchDispatcher;
    friend class Painter;
};

// Where a pivot lies in a rectangle: 0 is left or bottom, 1 right or top.
Vector2 PivotPoint(Pivot pivot);
