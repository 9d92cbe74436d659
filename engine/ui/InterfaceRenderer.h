#pragma once

#include "engine/ui/Painter.h"

// Brings what the painter collected to the screen, over whatever is there.
class InterfaceRenderer
{
public:
    static void DrawInterface();    // all canvases

    // Widgets that stand in the world: seen through a camera, hidden by what is before them.
    static void Draw(const Painter& painter, const Canvas::Picture& picture, const Matrix4& toScreen);
};
