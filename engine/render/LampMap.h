#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/SceneUniforms.h"

// A texture of the light from all lamps, seen from above. The model shaders read it once per pixel, however many lamps there are.
class LampMap
{
public:
    LampMap();

    // Draws the light of these lamps and returns the texture. `area` describes the square of ground that the texture covers: its minimum x
    // and z in metres, and 1 divided by its width.
    const Texture& Draw(Vector3 area, const std::vector<PointLight>& lamps);

private:
    struct Vertex
    {
        Vector2 position;    // x and z in world space
        Vector3 fromLamp;    // offset from the lamp, divided by the lamp's reach
        Vector3 colour;
    };

    Shader _shader;
    GpuBuffer _vertices, _indices;
    VertexLayout _layout;
    Texture _light;
    RenderTarget _target;
};
