#pragma once

#include "engine/Std.h"

// An axis-aligned rectangle. Y points up.
struct Rect
{
    float left = 0, bottom = 0, right = 0, top = 0;

    static Rect FromCentre(Vector2 centre, Vector2 size)
    {
        return {centre.x - size.x / 2, centre.y - size.y / 2, centre.x + size.x / 2, centre.y + size.y / 2};
    }

    Vector2 Size() const { return {right - left, top - bottom}; }

    Vector2 Centre() const { return {(left + right) / 2, (bottom + top) / 2}; }

    bool Contains(Vector2 point) const { return point.x >= left && point.x <= right && point.y >= bottom && point.y <= top; }

    bool IsEmpty() const { return right <= left || top <= bottom; }

    // Returns a copy with each edge moved outwards.
    Rect Expanded(float by) const { return {left - by, bottom - by, right + by, top + by}; }

    // Returns the area where the rectangles overlap. If they don't, IsEmpty() is true for the result.
    Rect Intersection(const Rect& other) const
    {
        return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right), std::min(top, other.top)};
    }

    // Returns the smallest rectangle that contains both.
    Rect Union(const Rect& other) const
    {
        return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right), std::max(top, other.top)};
    }

    bool operator==(const Rect&) const = default;
};
