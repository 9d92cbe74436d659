#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Painter.h"

// Draws the UI with OpenGL, from the batches of a Painter.
class InterfaceRenderer
{
public:
    // Prepares this frame's batches for all canvases. Returns the largest area of the screen that a single opaque box covers, in
    // coordinates from 0 to 1. The 3D world needn't be drawn there.
    static Rect PrepareInterface();
    static void DrawInterface();

    // Draws the widgets of each WorldCanvas. Opaque models must be drawn first, because they can hide these widgets.
    static void DrawInWorld(const Camera& camera, LayerMask layers);

private:
    static void Draw(const Painter& painter, const Canvas::DrawList& drawList, const Matrix4& toScreen);
};
