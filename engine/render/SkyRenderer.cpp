#include "engine/render/SkyRenderer.h"

#include "engine/base/Content.h"
#include "engine/render/Galaxy.h"
#include "engine/render/MilkyWay.h"
#include "engine/render/SceneUniforms.h"

#include <epoxy/gl.h>

namespace
{
// The sky changes so gently that only the corners of a grid are worked out; between them the milky way needs no more than its map.
constexpr int columns = 27, rows = 48;
constexpr int block = 16;    // texels of the map, for a first look at where it has light
constexpr glm::ivec2 blocks = Galaxy::MapSize / block;

constexpr std::string_view firstStage = R"(
layout(location = 0) in vec2 corner;
uniform vec4 centre, longitude90, north;    // of the milky way; how bright it is; how far its map reaches
out vec3 light, band;
out vec2 at;

void main()
{
    vec3 ahead = cross(right.xyz, up.xyz) / max(length(right.xyz) * length(up.xyz), 1e-6);
    vec3 way = normalize(ahead + right.xyz * corner.x + up.xyz * corner.y);
    float height = way.y;
    light = mix(skyHorizon.rgb, skyMiddle.rgb, smoothstep(-0.30, -0.08, height));
    light = mix(light, skyTop.rgb, smoothstep(-0.02, 0.5, height));

    // Its longitudes run on from the middle of the view, so that they break where nobody looks.
    vec2 middle = vec2(dot(ahead, centre.xyz), dot(ahead, longitude90.xyz)) + 1e-5;
    vec2 here = vec2(dot(way, centre.xyz), dot(way, longitude90.xyz));
    float longitude = atan(middle.y, middle.x) + atan(middle.x * here.y - middle.y * here.x, dot(middle, here));
    float latitude = asin(clamp(dot(way, north.xyz), -1.0, 1.0));
    at = vec2(longitude * 0.1591549, clamp(0.5 - latitude / north.w * 0.5, 0.002, 0.998));

    float warmth = smoothstep(0.5, 1.0, here.x);
    band = mix(vec3(0.42, 0.50, 1.15), vec3(1.25, 0.85, 1.10), warmth) * centre.w * smoothstep(-0.25, 0.1, height);
    gl_Position = vec4(corner, 0.99999, 1.0);
}
)";

// The dark is so smooth that its steps would show: each pixel rounds a little differently.
constexpr std::string_view secondStage = R"(
in vec3 light, band;
in vec2 at;
uniform sampler2D milkyWay;
out vec4 result;
void main()
{
#ifdef HAS_BAND
    float bright = texture(milkyWay, at).r;
#else
    float bright = 0.0;
#endif
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
    result = vec4(ToneMapped(light + band * (bright * (0.2 + 0.8 * bright))) + grain / 255.0, 1.0);
}
)";
}

SkyRenderer::SkyRenderer()
    : _plain(std::string(SceneUniforms::ShaderText).append(firstStage), std::string(SceneUniforms::ShaderText).append(secondStage)),
      _banded(std::string(SceneUniforms::ShaderText).append(firstStage),
              std::string(SceneUniforms::ShaderText).append("#define HAS_BAND\n").append(secondStage)),
      _isLit(static_cast<size_t>(blocks.x) * blocks.y)
{
    std::vector<Vector2> corners;
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            corners.emplace_back(2.0f * column / columns - 1, 2.0f * row / rows - 1);
    _corners.Write(corners);
    _layout.SetAttributes(_corners, sizeof(Vector2), {{0, 0, 2}});

    const std::string map = Content::Read("sky/milkyway").value_or("");
    if (map.size() != static_cast<size_t>(Galaxy::MapSize.x) * Galaxy::MapSize.y)
        return;
    _milkyWay = Texture(Galaxy::MapSize, Texture::Format::Grey, Texture::Linear | Texture::Repeats, map.data());
    for (size_t texel = 0; texel < map.size(); ++texel)
        if (static_cast<unsigned char>(map[texel]) > 2)
            LightAround(static_cast<int>(texel) % Galaxy::MapSize.x / block, static_cast<int>(texel) / Galaxy::MapSize.x / block);
}

// With the blocks beside it, for what lies between two corners of the grid.
void SkyRenderer::LightAround(int x, int y)
{
    for (int row = std::max(0, y - 1); row <= std::min(blocks.y - 1, y + 1); ++row)
        for (int column = x - 1; column <= x + 1; ++column)
            _isLit[row * blocks.x + (column + blocks.x) % blocks.x] = true;
}

// In the frame of the milky way
bool SkyRenderer::IsLit(Vector3 way) const
{
    const float latitude = std::asin(way.z / glm::length(way)) / glm::radians(Galaxy::MapReach);
    const int x = static_cast<int>((std::atan2(way.y, way.x) / glm::two_pi<float>() + 1) * blocks.x) % blocks.x;
    return std::abs(latitude) < 1 && _isLit[static_cast<int>((0.5f - latitude / 2) * blocks.y) * blocks.x + x];
}

// Reading the map costs as much as all the rest: it is read only where the milky way is. Gives how many of the indices come before that.
size_t SkyRenderer::SortCells(const Camera& camera, Quaternion turn)
{
    const Object& eye = *camera.Owner();
    const Vector3 corner = camera.ToWorld({camera.ViewportSize(), 1}) - eye.Position();
    const auto own = [&](Vector3 way)
    {
        return Vector3(glm::dot(way, turn * Galaxy::Centre), glm::dot(way, turn * Galaxy::Longitude90),
                       glm::dot(way, turn * Galaxy::North));
    };
    const Vector3 ahead = own(eye.Forward()), right = own(eye.Right()) * glm::dot(corner, eye.Right()),
                  up = own(eye.Up()) * glm::dot(corner, eye.Up());
    std::array<bool, (columns + 1) * (rows + 1)> isLit{};
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            isLit[row * (columns + 1) + column] = IsLit(ahead + right * (2.0f * column / columns - 1) + up * (2.0f * row / rows - 1));

    std::vector<uint32_t> plain, banded;
    for (uint32_t row = 0; row < rows; ++row)
        for (uint32_t column = 0; column < columns; ++column)
        {
            const uint32_t here = row * (columns + 1) + column, above = here + columns + 1;
            const bool hasBand = isLit[here] || isLit[here + 1] || isLit[above] || isLit[above + 1];
            std::vector<uint32_t>& indices = hasBand ? banded : plain;
            indices.insert(indices.end(), {here, above, here + 1, here + 1, above, above + 1});
        }
    const size_t plainCount = plain.size();
    plain.insert(plain.end(), banded.begin(), banded.end());
    _indices.Write(plain, true);
    _layout.SetIndices(_indices);
    return plainCount;
}

void SkyRenderer::Draw(const Camera& camera)
{
    const MilkyWay* band = MilkyWay::Current();
    const Quaternion turn = band ? band->Owner()->Rotation() : Quaternion(1, 0, 0, 0);
    const size_t plainCount = SortCells(camera, turn);
    _plain.Use();
    _layout.Draw(0, plainCount);

    _banded.Use();
    _banded.Set("centre", Vector4(turn * Galaxy::Centre, band ? band->exposure : 0));
    _banded.Set("longitude90", Vector4(turn * Galaxy::Longitude90, 0));
    _banded.Set("north", Vector4(turn * Galaxy::North, glm::radians(Galaxy::MapReach)));
    _milkyWay.Bind(0);
    _layout.Draw(plainCount, columns * rows * 6 - plainCount);
}
