#pragma once

#include "engine/objects/Listed.h"
#include "engine/ui/Canvas.h"

// Widgets that stand in the world: bubbles over heads, prices over houses. They are hidden by what stands before them; what lies behind an area
// of the same canvas goes by the order in the tree, as everywhere.
//
//     <WorldCanvas scale="0.01"> <Box style="bubble"/> … </WorldCanvas>        a hundred units are a metre
//
// They take no touches by themselves: give their object a collider.
class WorldCanvas : public Listed<WorldCanvas, Widget>
{
protected:
    std::optional<Vector2> NaturalSize() const override { return Vector2(0); }
};
