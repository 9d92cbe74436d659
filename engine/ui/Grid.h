#pragma once

#include "engine/ui/Widget.h"

// Arranges its active children in a grid, row by row, and rearranges them whenever one is added, removed, shown or hidden. After changing a
// field of the grid, call Reposition.
class Grid : public Widget
{
public:
    int columns = 0;    // cells per row; 0 puts all children in one row
    float cellWidth = 200;
    float cellHeight = 200;

    Grid() { pivot = ::Pivot::Top; }    // the object's position is the middle of the grid's upper edge

    void Reposition();

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    std::vector<const Object*> _placed;    // the children as of the last Reposition, for detecting changes
};

// Lays out its active children in a row or column, such as an icon beside a price, or the sections of a page. The stack takes its size from
// its children, so each child needs a size of its own: it must be a label, an image or the like, or have both a `width` and a `height`.
class Stack : public Widget
{
public:
    NESTED_ENUM(Direction, Horizontal, Vertical)

    Direction direction = Direction::Horizontal;
    float gap = 12;    // space between children

    void Reposition();

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnEnable() override;
    void OnLateUpdate() override;
};
