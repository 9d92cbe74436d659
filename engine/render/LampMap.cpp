#include "engine/render/LampMap.h"

#include <epoxy/gl.h>

namespace
{
constexpr int size = 512;            // width and height of the texture in pixels
constexpr float litHeight = 0.8f;    // metres; the light is calculated at this height, which looks right on small characters and the ground

constexpr std::string_view vertexText = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec3 fromLamp;
layout(location = 2) in vec3 colour;
uniform vec3 area;
out vec3 offset;
out vec3 light;
void main()
{
    offset = fromLamp;
    light = colour;
    gl_Position = vec4((position - area.xy) * area.z * 2.0 - 1.0, 0.0, 1.0);
}
)";

constexpr std::string_view fragmentText = R"(
in vec3 offset;
in vec3 light;
out vec4 result;
void main()
{
    float near = max(1.0 - dot(offset, offset), 0.0);
    result = vec4(light * (near * near * 0.5), 1.0);    // halved, so that the texture can hold light twice as bright as white
}
)";
}

LampMap::LampMap() : _shader(vertexText, fragmentText), _light(glm::ivec2(size)), _target(&_light, nullptr)
{
    _vertices.Write(std::vector<Vertex>(1));    // creates the OpenGL buffers, which SetAttributes and SetIndices require
    _indices.Write(std::vector<uint32_t>(1));
    _layout.SetAttributes(_vertices, sizeof(Vertex),
                          {{0, offsetof(Vertex, position), 2}, {1, offsetof(Vertex, fromLamp), 3}, {2, offsetof(Vertex, colour), 3}});
    _layout.SetIndices(_indices);
}

const Texture& LampMap::Draw(Vector3 area, const std::vector<PointLight>& lamps)
{
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    for (const PointLight& lamp : lamps)
    {
        const float height = std::max(lamp.position.y - litHeight, 0.0f) / lamp.reach;
        const auto first = static_cast<uint32_t>(vertices.size());
        for (const Vector2 corner : {Vector2(-1, -1), {1, -1}, {1, 1}, {-1, 1}})
            vertices.push_back({Vector2(lamp.position.x, lamp.position.z) + corner * lamp.reach,
                                {corner.x, height, corner.y},
                                lamp.colour * lamp.opacity});
        for (const uint32_t vertex : {0, 1, 2, 0, 2, 3})
            indices.push_back(first + vertex);
    }

    _target.Bind();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    if (vertices.empty())
        return _light;

    _vertices.Write(vertices, true);
    _indices.Write(indices, true);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);    // screen blending: the brighter a point already is, the less another lamp adds
    _shader.Use();
    _shader.Set("area", area);
    _layout.Draw(0, indices.size());
    return _light;
}
