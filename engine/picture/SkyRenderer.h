#pragma once

#include "engine/picture/Graphics.h"

// Paints the sky behind everything: from the horizon's glow into the dark, with the milky way in it.
class SkyRenderer
{
public:
    SkyRenderer();

    void Draw();

private:
    Shader _shader;
    VertexBuffer _corners, _indices;
    VertexLayout _layout;
    Texture _milkyWay;
    size_t _indexCount = 0;
};
