#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/SceneUniforms.h"

// The light that lamps throw on the land, seen from above. Any number of them cost each pixel of the world a single look.
class LampMap
{
public:
    LampMap();

    const Texture& Draw(Vector3 area, const std::vector<PointLight>& lamps);    // its lower corner and one over its width

private:
    struct Corner
    {
        Vector2 place;
        Vector3 away;    // from the lamp, in its reaches
        Vector3 colour;
    };

    Shader _shader;
    GpuBuffer _corners, _indices;
    VertexLayout _layout;
    Texture _light;
    RenderTarget _target;
};
