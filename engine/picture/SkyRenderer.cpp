#include "engine/picture/SkyRenderer.h"

#include "engine/base/Content.h"
#include "engine/picture/MilkyWay.h"
#include "engine/picture/Surroundings.h"

#include <epoxy/gl.h>

namespace
{
// The sky changes so gently that only the corners of a grid are worked out.
constexpr int columns = 27, rows = 48;

constexpr std::string_view firstStage = R"(
layout(location = 0) in vec2 corner;
uniform vec4 bandRight, bandUp, bandForward;    // of the milky way; and how bright it is
uniform sampler2D milkyWay;
out vec3 light;

vec3 MilkyWay(vec3 way)
{
    vec3 toStar = vec3(dot(way, bandRight.xyz), dot(way, bandUp.xyz), dot(way, bandForward.xyz));
    vec2 at = vec2(atan(toStar.x, -toStar.z) * 0.1591549, 0.5 - asin(clamp(toStar.y, -1.0, 1.0)) * 0.3183099);
    float bright = textureLod(milkyWay, at, 0.0).r;
    return mix(vec3(0.06, 0.07, 0.34), vec3(0.30, 0.32, 0.82), bright) * (bright * bandUp.w);
}

void main()
{
    vec3 way = normalize(cross(right.xyz, up.xyz) / max(length(right.xyz) * length(up.xyz), 1e-6) + right.xyz * corner.x + up.xyz * corner.y);
    float height = way.y;
    light = mix(skyHorizon.rgb, skyMiddle.rgb, smoothstep(-0.30, -0.08, height));
    light = mix(light, skyTop.rgb, smoothstep(-0.02, 0.5, height));
    light += MilkyWay(way) * smoothstep(-0.25, 0.1, height);
    gl_Position = vec4(corner, 0.99999, 1.0);
}
)";

// The dark is so smooth that its steps would show: each pixel rounds a little differently.
constexpr std::string_view secondStage = R"(
in vec3 light;
out vec4 result;
void main()
{
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
    result = vec4(Painted(light) + grain / 255.0, 1.0);
}
)";
}

SkyRenderer::SkyRenderer()
    : _shader(std::string(Surroundings::Text).append(firstStage), std::string(Surroundings::Text).append(secondStage))
{
    std::vector<Vector2> corners;
    std::vector<uint32_t> indices;
    for (uint32_t row = 0; row <= rows; ++row)
        for (uint32_t column = 0; column <= columns; ++column)
        {
            const uint32_t here = row * (columns + 1) + column, above = here + columns + 1;
            corners.emplace_back(2.0f * column / columns - 1, 2.0f * row / rows - 1);
            if (row < rows && column < columns)
                indices.insert(indices.end(), {here, above, here + 1, here + 1, above, above + 1});
        }
    _corners.Write(corners);
    _indices.Write(indices);
    _layout.Read(_corners, sizeof(Vector2), {{0, 0, 2}});
    _layout.ReadIndices(_indices);
    _indexCount = indices.size();

    constexpr glm::ivec2 mapSize(1024, 512);    // right ascension 0 to 24 hours across, the north first
    const std::string map = Content::Read("sky/milkyway").value_or("");
    if (map.size() == static_cast<size_t>(mapSize.x) * mapSize.y)
        _milkyWay = Texture(mapSize, Texture::Format::Grey, Texture::Smooth | Texture::Repeats, map.data());
}

void SkyRenderer::Draw()
{
    const MilkyWay* band = MilkyWay::Current();
    const Quaternion turn = band ? band->Owner()->Rotation() : Quaternion(1, 0, 0, 0);
    _shader.Use();
    _shader.Set("bandRight", Vector4(turn * Vector3(1, 0, 0), 0));
    _shader.Set("bandUp", Vector4(turn * Vector3(0, 1, 0), band ? band->exposure : 0));
    _shader.Set("bandForward", Vector4(turn * Vector3(0, 0, 1), 0));
    _milkyWay.Bind(0);
    _layout.Draw(0, _indexCount);
}
