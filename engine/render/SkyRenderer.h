#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

// Paints the sky behind everything: from the horizon's glow into the dark, with the milky way in it.
class SkyRenderer
{
public:
    SkyRenderer();

    void Draw(const Camera& camera);

private:
    void LightAround(int x, int y);
    bool IsLit(Vector3 way) const;
    size_t SortCells(const Camera& camera, Quaternion turn);

    Shader _plain, _banded;    // without the milky way and with it
    GpuBuffer _corners, _indices;
    VertexLayout _layout;
    Texture _milkyWay;
    std::vector<bool> _isLit;    // by blocks of the map
};
