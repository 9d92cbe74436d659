#include "engine/render/AntialiasedTarget.h"

#include <epoxy/gl.h>

namespace
{
constexpr int samples = 4;

constexpr std::string_view solidText = R"(
uniform sampler2D picture;
out vec4 result;
void main() { result = vec4(Smooth(picture, gl_FragCoord.xy).rgb, 1.0); }
)";
}

// Where brightness jumps it mixes along the edge, as far as the edge is flat; what is smooth already stays as it is.
const std::string_view AntialiasedTarget::FilterShader = R"(
float Bright(vec4 colour)
{
#ifdef SEE_THROUGH
    return dot(colour.rgb, vec3(0.3, 0.6, 0.1)) + 1.5 * (1.0 - colour.a);    // lighter than white, so that white has edges too
#else
    return dot(colour.rgb, vec3(0.3, 0.6, 0.1));
#endif
}

vec3 Row(sampler2D picture, ivec2 here, int y)    // how bright the three pixels there are
{
    ivec2 last = textureSize(picture, 0) - 1;
    y = clamp(here.y + y, 0, last.y);
    return vec3(Bright(texelFetch(picture, ivec2(max(here.x - 1, 0), y), 0)), Bright(texelFetch(picture, ivec2(here.x, y), 0)),
                Bright(texelFetch(picture, ivec2(min(here.x + 1, last.x), y), 0)));
}

vec4 Smooth(sampler2D picture, vec2 pixel)
{
    ivec2 here = ivec2(pixel);
    vec3 row = Row(picture, here, 0), above = row + Row(picture, here, 1), below = row + Row(picture, here, -1);
    vec4 around = vec4(above.xy + above.yz, below.xy + below.yz) * 0.25;    // at the corners
    float darkest = min(min(around.x, around.y), min(around.z, around.w));
    float brightest = max(max(around.x, around.y), max(around.z, around.w));
    vec2 along = vec2(around.x + around.y - around.z - around.w, around.x + around.z - around.y - around.w);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.01 + 0.12 * darkest), -8.0, 8.0);

    // A loop that ends early is the only thing that a processor leaves out.
    int looks = int(step(max(0.02, brightest * 0.06), brightest - darkest)) * 4;
    vec2 size = vec2(textureSize(picture, 0));
    vec4 near = vec4(0.0), wide = vec4(0.0);
    for (int look = 0; look < looks; ++look)
    {
        vec4 seen = textureLod(picture, (pixel + along * (float(look & 1) - 0.5) * (look < 2 ? 0.3333333 : 1.0)) / size, 0.0);
        near += look < 2 ? seen * 0.5 : vec4(0.0);
        wide += seen * 0.25;
    }
    float mixed = Bright(wide);
    vec4 smoothed = mixed < darkest || mixed > brightest ? near : wide;    // it may reach beyond the edge
    return looks > 0 ? smoothed : texelFetch(picture, here, 0);
}
)";

const RenderTarget& AntialiasedTarget::Start(glm::ivec2 size, bool hasSamples)
{
    constexpr int longEnough = 600;    // pictures
    _needed = glm::max(_needed, size);
    const bool isTime = ++_pictures % longEnough == 0;
    if (const glm::ivec2 room = isTime ? std::exchange(_needed, size) : glm::max(_room, size); room != _room || hasSamples != _hasSamples)
    {
        _drawn = {};    // the old one makes room first
        _colours = hasSamples ? Texture() : Texture(room);
        _distances = hasSamples ? Texture() : Texture(room, Texture::Format::ReadableDepth, Texture::Nearest);
        _drawn = hasSamples ? RenderTarget(room, samples) : RenderTarget(&_colours, &_distances);
        _room = room;
        _hasSamples = hasSamples;
    }
    _drawn.Use(size);
    return _drawn;
}

bool AntialiasedTarget::ResolveTo(const RenderTarget& target)
{
    if (_hasSamples)
        return _drawn.CopyTo(target);

    if (!_filter.Name())
        _filter = Shader(fullScreenVertexShader, std::string(FilterShader).append(solidText));
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    target.Bind();
    _colours.Bind(0);
    _filter.Use();
    DrawFullScreen();
    return true;
}
