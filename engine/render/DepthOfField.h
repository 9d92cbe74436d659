#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

// Blurs what lies before and behind the camera's focus, as a lens does. It costs nothing while nobody asks for it.
class DepthOfField
{
public:
    void Draw(const Camera& camera, const RenderTarget& world, const RenderTarget& screen);
    void ReleaseMemory();    // the memory it needs, until it draws again

private:
    struct Sheets
    {
        Texture colours, distances, half, blurred;    // the last two half as large: nobody sees it in what is blurred
        RenderTarget sharpTarget, halfTarget, blurredTarget;
    };

    Shader _measure, _blur, _join;
    Sheets _sheets;
};
