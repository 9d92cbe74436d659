#pragma once

#include "engine/ui/Widget.h"

// Lays its active children out in cells, row by row, as soon as they change.
class Grid : public Widget
{
public:
    int columns = 0;    // 0: all in one row
    float cellWidth = 200;
    float cellHeight = 200;

    Grid() { pivot = ::Pivot::Top; }    // the point of all cells together that lies at its place

    void Reposition();

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    std::vector<const Object*> _placed;
};

// Lines its active children up, each as large as it is: an icon beside a price, sections below each other.
class Stack : public Widget
{
public:
    NESTED_ENUM(Direction, Horizontal, Vertical)

    Direction direction = Direction::Horizontal;
    float gap = 12;

    void Reposition();

protected:
    std::optional<Vector2> NaturalSize() const override;
    void OnEnable() override;
    void OnLateUpdate() override;
};
