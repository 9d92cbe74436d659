#include "engine/render/SkyRenderer.h"

#include "engine/base/Content.h"
#include "engine/render/Galaxy.h"
#include "engine/render/MilkyWay.h"
#include "engine/render/SceneUniforms.h"

#include <epoxy/gl.h>

namespace
{
// The sky is drawn as a grid of this many cells. Its colours change so gradually that it is enough to compute them at the vertices.
constexpr int columns = 27, rows = 48;

constexpr int block = 16;    // texels; the Milky Way map is divided into blocks of this width and height, to find those that are dark
constexpr glm::ivec2 blocks = Galaxy::MapSize / block;

constexpr std::string_view vertexShader = R"(
layout(location = 0) in vec2 corner;
uniform vec4 centre, longitude90, north;    // axes from Galaxy.h; centre.w: brightness of the Milky Way; north.w: MapReach in radians
out vec3 light;       // light of the sky without the Milky Way
out vec3 milkyWay;    // light of the Milky Way at full brightness; its map scales this down
out vec2 at;          // texture coordinates in the Milky Way map

void main()
{
    vec3 ahead = cross(right.xyz, up.xyz) / max(length(right.xyz) * length(up.xyz), 1e-6);
    vec3 direction = normalize(ahead + right.xyz * corner.x + up.xyz * corner.y);
    float height = direction.y;
    light = mix(skyHorizon.rgb, skyMiddle.rgb, smoothstep(-0.30, -0.08, height));
    light = mix(light, skyTop.rgb, smoothstep(-0.02, 0.5, height));

    // Longitudes are calculated outwards from the middle of the view, so that the jump from 180 to -180 degrees is always behind the
    // camera.
    vec2 middle = vec2(dot(ahead, centre.xyz), dot(ahead, longitude90.xyz)) + 1e-5;
    vec2 here = vec2(dot(direction, centre.xyz), dot(direction, longitude90.xyz));
    float longitude = atan(middle.y, middle.x) + atan(middle.x * here.y - middle.y * here.x, dot(middle, here));
    float latitude = asin(clamp(dot(direction, north.xyz), -1.0, 1.0));
    at = vec2(longitude * 0.1591549, clamp(0.5 - latitude / north.w * 0.5, 0.002, 0.998));

    float warmth = smoothstep(0.5, 1.0, here.x);
    milkyWay = mix(vec3(0.42, 0.50, 1.15), vec3(1.25, 0.85, 1.10), warmth) * centre.w * smoothstep(-0.25, 0.1, height);
    gl_Position = vec4(corner, 0.99999, 1.0);
}
)";

// Dithers the colours: each pixel is rounded slightly differently, because otherwise the smooth, dark gradient would show banding.
constexpr std::string_view fragmentShader = R"(
in vec3 light, milkyWay;
in vec2 at;
uniform sampler2D map;
out vec4 result;
void main()
{
#ifdef HAS_MILKY_WAY
    float bright = texture(map, at).r;
#else
    float bright = 0.0;
#endif
    float dither = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
    result = vec4(ToneMapped(light + milkyWay * (bright * (0.2 + 0.8 * bright))) + dither / 255.0, 1.0);
}
)";
}

SkyRenderer::SkyRenderer()
    : _plain(std::string(SceneUniforms::ShaderText).append(vertexShader), std::string(SceneUniforms::ShaderText).append(fragmentShader)),
      _milkyWayShader(std::string(SceneUniforms::ShaderText).append(vertexShader),
                      std::string(SceneUniforms::ShaderText).append("#define HAS_MILKY_WAY\n").append(fragmentShader)),
      _isBright(static_cast<size_t>(blocks.x) * blocks.y)
{
    std::vector<Vector2> vertices;
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            vertices.emplace_back(2.0f * column / columns - 1, 2.0f * row / rows - 1);
    _vertices.Write(vertices);
    _layout.SetAttributes(_vertices, sizeof(Vector2), {{0, 0, 2}});

    const std::string map = Content::Read("sky/milkyway").value_or("");
    if (map.size() != static_cast<size_t>(Galaxy::MapSize.x) * Galaxy::MapSize.y)
        return;
    _milkyWay = Texture(Galaxy::MapSize, Texture::Format::Grey, Texture::Linear | Texture::Repeats, map.data());
    for (size_t texel = 0; texel < map.size(); ++texel)
        if (static_cast<unsigned char>(map[texel]) > 2)
            MarkAround(static_cast<int>(texel) % Galaxy::MapSize.x / block, static_cast<int>(texel) / Galaxy::MapSize.x / block);
}

// Marks a bright block of the Milky Way map and the blocks around it in _isBright. SortCells looks up only the four corners of each cell
// of the sky. Without the surrounding blocks, it would miss light that is inside a cell, but not at its corners.
void SkyRenderer::MarkAround(int x, int y)
{
    for (int row = std::max(0, y - 1); row <= std::min(blocks.y - 1, y + 1); ++row)
        for (int column = x - 1; column <= x + 1; ++column)
            _isBright[row * blocks.x + (column + blocks.x) % blocks.x] = true;
}

// Returns true if the Milky Way may be visible in this direction, which is given in galactic coordinates (see Galaxy.h).
bool SkyRenderer::HasMilkyWay(Vector3 direction) const
{
    const float latitude = std::asin(direction.z / glm::length(direction)) / glm::radians(Galaxy::MapReach);
    const int x = static_cast<int>((std::atan2(direction.y, direction.x) / glm::two_pi<float>() + 1) * blocks.x) % blocks.x;
    return std::abs(latitude) < 1 && _isBright[static_cast<int>((0.5f - latitude / 2) * blocks.y) * blocks.x + x];
}

// Uploads the grid's indices: first those of cells without the Milky Way, then those of cells with it. Returns the number of indices in the
// first group. Only the second group reads the Milky Way map, because reading it takes as long as everything else in the shader.
size_t SkyRenderer::SortCells(const Camera& camera, Quaternion rotation)
{
    const Object& eye = *camera.Owner();
    const Vector3 corner = camera.ToWorld({camera.ViewportSize(), 1}) - eye.Position();
    const auto toGalaxy = [&](Vector3 direction)
    {
        return Vector3(glm::dot(direction, rotation * Galaxy::Centre), glm::dot(direction, rotation * Galaxy::Longitude90),
                       glm::dot(direction, rotation * Galaxy::North));
    };
    const Vector3 ahead = toGalaxy(eye.Forward()), right = toGalaxy(eye.Right()) * glm::dot(corner, eye.Right()),
                  up = toGalaxy(eye.Up()) * glm::dot(corner, eye.Up());
    std::array<bool, (columns + 1) * (rows + 1)> isBright{};
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            isBright[row * (columns + 1) + column] =
                HasMilkyWay(ahead + right * (2.0f * column / columns - 1) + up * (2.0f * row / rows - 1));

    std::vector<uint32_t> plain, milkyWay;
    for (uint32_t row = 0; row < rows; ++row)
        for (uint32_t column = 0; column < columns; ++column)
        {
            const uint32_t here = row * (columns + 1) + column, above = here + columns + 1;
            const bool hasMilkyWay = isBright[here] || isBright[here + 1] || isBright[above] || isBright[above + 1];
            std::vector<uint32_t>& indices = hasMilkyWay ? milkyWay : plain;
            indices.insert(indices.end(), {here, above, here + 1, here + 1, above, above + 1});
        }
    const size_t plainCount = plain.size();
    plain.insert(plain.end(), milkyWay.begin(), milkyWay.end());
    _indices.Write(plain, true);
    _layout.SetIndices(_indices);
    return plainCount;
}

void SkyRenderer::Draw(const Camera& camera)
{
    const MilkyWay* milkyWay = MilkyWay::Current();
    const Quaternion rotation = milkyWay ? milkyWay->Owner()->Rotation() : Quaternion(1, 0, 0, 0);
    const size_t plainCount = SortCells(camera, rotation);
    _plain.Use();
    _layout.Draw(0, plainCount);

    _milkyWayShader.Use();
    _milkyWayShader.Set("centre", Vector4(rotation * Galaxy::Centre, milkyWay ? milkyWay->exposure : 0));
    _milkyWayShader.Set("longitude90", Vector4(rotation * Galaxy::Longitude90, 0));
    _milkyWayShader.Set("north", Vector4(rotation * Galaxy::North, glm::radians(Galaxy::MapReach)));
    _milkyWay.Bind(0);
    _layout.Draw(plainCount, columns * rows * 6 - plainCount);
}
