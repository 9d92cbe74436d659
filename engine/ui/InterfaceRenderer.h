#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Painter.h"

// Brings what the painter collected to the screen, over whatever is there.
class InterfaceRenderer
{
public:
    static Rect PrepareInterface();    // all canvases; tells what they hide of the screen, 0 to 1
    static void DrawInterface();

    static void DrawInWorld(const Camera& camera, LayerMask layers);    // widgets that stand there, after everything solid

private:
    static void Draw(const Painter& painter, const Canvas::DrawList& drawList, const Matrix4& toScreen);
};
