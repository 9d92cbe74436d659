#include "engine/render/LampMap.h"

#include <epoxy/gl.h>

namespace
{
constexpr int size = 512;
constexpr float litHeight = 0.8f;    // where the light is measured: low figures and the ground both look right

constexpr std::string_view firstStage = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec3 away;
layout(location = 2) in vec3 colour;
uniform vec3 area;
out vec3 from;
out vec3 light;
void main()
{
    from = away;
    light = colour;
    gl_Position = vec4((place - area.xy) * area.z * 2.0 - 1.0, 0.0, 1.0);
}
)";

constexpr std::string_view secondStage = R"(
in vec3 from;
in vec3 light;
out vec4 result;
void main()
{
    float near = max(1.0 - dot(from, from), 0.0);
    result = vec4(light * (near * near * 0.5), 1.0);    // up to twice as bright as white
}
)";
}

LampMap::LampMap() : _shader(firstStage, secondStage), _light(glm::ivec2(size)), _target(&_light, nullptr)
{
    _corners.Write(std::vector<Corner>(1));
    _indices.Write(std::vector<uint32_t>(1));
    _layout.SetAttributes(_corners, sizeof(Corner),
                          {{0, offsetof(Corner, place), 2}, {1, offsetof(Corner, away), 3}, {2, offsetof(Corner, colour), 3}});
    _layout.SetIndices(_indices);
}

const Texture& LampMap::Draw(Vector3 area, const std::vector<PointLight>& lamps)
{
    std::vector<Corner> corners;
    std::vector<uint32_t> indices;
    for (const PointLight& lamp : lamps)
    {
        const float height = std::max(lamp.place.y - litHeight, 0.0f) / lamp.reach;
        const auto first = static_cast<uint32_t>(corners.size());
        for (const Vector2 side : {Vector2(-1, -1), {1, -1}, {1, 1}, {-1, 1}})
            corners.push_back(
                {Vector2(lamp.place.x, lamp.place.z) + side * lamp.reach, {side.x, height, side.y}, lamp.colour * lamp.opacity});
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3})
            indices.push_back(first + corner);
    }

    _target.Bind();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    if (corners.empty())
        return _light;

    _corners.Write(corners, true);
    _indices.Write(indices, true);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);    // what one lamp lights well, others make little brighter
    _shader.Use();
    _shader.Set("area", area);
    _layout.Draw(0, indices.size());
    return _light;
}
