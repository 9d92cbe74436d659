#pragma once

#include "engine/base/Rect.h"
#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"

class Painter;

ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

// A rectangle in the UI, and the base class of everything that is drawn or touched there. Positions and sizes are in canvas units.
//
// Drawing order: an object is drawn in front of its parent. Among siblings, the one with the higher `depth` is in front, together with all
// its descendants; if their depths are equal, the later one is. A negative `depth` puts an object behind its parent.
//
// Touches: a widget is touchable if it has an action, such as onClick="OnTabClick(2)", or if `isTouchable` is set. A touch goes to the
// frontmost touchable widget. Widgets with an alpha of 0 receive no touches, and neither do parts that a panel clips.
//
// Subclasses can override OnPress, OnClick, OnDrag and so on. If an object has several widgets, all of them receive these calls.
class Widget : public Component
{
public:
    // 0 means the natural size, such as that of an image or of a label's text. A widget without a natural size fills the widget around it.
    // A negative value is relative to the widget around it: -40 makes this widget 40 units smaller than that one.
    float width = 0;
    float height = 0;
    ::Pivot pivot = ::Pivot::Center;    // the point of the rectangle that lies at the object's position
    int depth = 0;                      // drawing order, see above
    float alpha = 1;                    // opacity, 0 to 1; also applies to the object's descendants
    Colour colour;                      // the colour of a box or text; an image is multiplied by it

    bool isTouchable = false;    // makes the widget touchable even without an action
    bool keepsDrag = false;      // a drag that begins on this widget doesn't scroll the list around it
    Action onClick;
    Action onPress, onRelease;    // onRelease also runs when the player starts to scroll
    Action onHold;                // runs when the finger has rested on the widget for half a second; no click follows

    Tween FadeTo(float to, double seconds) { return Tween::Change(this, &Widget::alpha, to, seconds); }

    Vector2 Size() const;
    Rect Area() const;             // returns the rectangle in the object's local space
    Rect AreaOnCanvas() const;     // returns the bounding box on the canvas, including scale and rotation
    float VisibleAlpha() const;    // returns `alpha` multiplied by that of all ancestors; 0 if the widget is inactive or disabled
    bool TakesTouch() const;

    // Returns the widget around this one, which may determine its size, or nullptr if there is none. If an object has several widgets, the
    // first one counts as the widget around the others.
    const Widget* SizeParent() const;
    bool IsFilling() const;    // returns true if both width and height come from the widget around this one

protected:
    // Returns the size that the widget has if `width` and `height` are 0, or nullopt if it then fills the widget around it.
    virtual std::optional<Vector2> NaturalSize() const { return {}; }

    virtual void OnDraw(Painter&) const {}

    virtual void OnPress(bool isPressed);    // `isPressed` is false when the player lifts the finger or starts to scroll

    virtual void OnClick() { onClick(); }

    virtual bool OnHold();    // returns true if holding had an effect, in which case no click follows

    virtual void OnDrag(Vector2) {}    // receives the finger's movement since the last call, in canvas units

    virtual void OnHover(bool) {}    // receives true when the mouse or a finger enters the widget, and false when it leaves

    // Changes the transform that the widget and its descendants are drawn with. Their touch areas don't move.
    virtual void Adjust(glm::mat4x3&) const {}

private:
    friend class Canvas;
    friend class TouchDispatcher;
    friend class Painter;

    mutable bool _isMeasuring = false;    // true while Size() is running, which may call itself through other widgets
};

// Returns where a pivot lies in a rectangle. x goes from 0 (left) to 1 (right), and y from 0 (bottom) to 1 (top).
Vector2 PivotPoint(Pivot pivot);
