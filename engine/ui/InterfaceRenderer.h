#pragma once

#include "engine/picture/Camera.h"
#include "engine/ui/Painter.h"

// Brings what the painter collected to the screen, over whatever is there.
class InterfaceRenderer
{
public:
    static void DrawInterface();    // all canvases

    static void DrawInWorld(const Camera& camera);    // widgets that stand there, after everything solid

private:
    static void Draw(const Painter& painter, const Canvas::Picture& picture, const Matrix4& toScreen);
};
