#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

// Blurs everything nearer or farther than the camera's focus distance, as a lens does. Takes no memory until the first call to Draw.
class DepthOfField
{
public:
    // Draws the image from `world` onto `screen`, and blurs it according to the depth in `world`. Works only with a perspective camera.
    void Draw(const Camera& camera, const RenderTarget& world, const RenderTarget& screen);
    void ReleaseMemory();    // frees the textures; the next call to Draw creates them again

private:
    // The textures, and the targets that draw into them. `half` and `blurred` have only half the width and height, which is enough for a
    // blurred image.
    struct Buffers
    {
        Texture colours, depth, half, blurred;
        RenderTarget sharpTarget, halfTarget, blurredTarget;
    };

    Shader _measure, _blur, _join;    // in the order in which they run
    Buffers _buffers;
};
