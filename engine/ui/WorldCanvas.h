#pragma once

#include "engine/objects/Listed.h"
#include "engine/ui/Canvas.h"

// A canvas in the 3D world, for things such as a speech bubble above a head or a price above a house. Opaque models in front of the canvas
// hide it. Its own widgets are drawn in the usual order, see Widget.
//
//     <WorldCanvas scale="0.01"> <Box style="bubble"/> … </WorldCanvas>        100 units are one metre
//
// Its widgets don't respond to touches, its panels don't clip, and any ModelViewport in it stays empty. To make the canvas tappable, add a
// collider and a Selectable to its object.
class WorldCanvas : public Listed<WorldCanvas, Widget>
{
protected:
    std::optional<Vector2> NaturalSize() const override { return Vector2(0); }
};
