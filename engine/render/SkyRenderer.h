#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

// Renders the sky behind everything else: a gradient from the bright horizon to the dark zenith, with the Milky Way in it.
class SkyRenderer
{
public:
    SkyRenderer();

    void Draw(const Camera& camera);

private:
    void MarkAround(int x, int y);
    bool HasMilkyWay(Vector3 direction) const;
    size_t SortCells(const Camera& camera, Quaternion rotation);

    Shader _plain, _milkyWayShader;    // _plain is for the parts of the sky without the Milky Way
    GpuBuffer _vertices, _indices;
    VertexLayout _layout;
    Texture _milkyWay;
    std::vector<bool> _isBright;    // for each block of the Milky Way map, row by row: whether the block or a neighbour has any light
};
