#include "engine/render/AntialiasedTarget.h"

#include <epoxy/gl.h>

namespace
{
constexpr int samples = 4;

constexpr std::string_view resolveText = R"(
uniform sampler2D picture;
out vec4 result;
void main() { result = vec4(Smooth(picture, gl_FragCoord.xy).rgb, 1.0); }
)";
}

// The function Smooth hides the steps of slanted edges by blending the colours there. An edge is where the brightness changes abruptly. The
// closer it is to horizontal or vertical, the longer its steps, and the farther the colours are blended along it. Areas without edges stay
// unchanged.
const std::string_view AntialiasedTarget::FilterShader = R"(
float Brightness(vec4 colour)
{
#ifdef SEE_THROUGH
    // Transparent pixels count as brighter than white. Otherwise, no edge would be found between them and a white model.
    return dot(colour.rgb, vec3(0.3, 0.6, 0.1)) + 1.5 * (1.0 - colour.a);
#else
    return dot(colour.rgb, vec3(0.3, 0.6, 0.1));
#endif
}

// Returns the brightness of three pixels side by side. The middle one is `y` rows above `here`.
vec3 BrightnessOfRow(sampler2D picture, ivec2 here, int y)
{
    ivec2 last = textureSize(picture, 0) - 1;
    y = clamp(here.y + y, 0, last.y);
    return vec3(Brightness(texelFetch(picture, ivec2(max(here.x - 1, 0), y), 0)), Brightness(texelFetch(picture, ivec2(here.x, y), 0)),
                Brightness(texelFetch(picture, ivec2(min(here.x + 1, last.x), y), 0)));
}

vec4 Smooth(sampler2D picture, vec2 pixel)
{
    ivec2 here = ivec2(pixel);
    vec3 row = BrightnessOfRow(picture, here, 0), above = row + BrightnessOfRow(picture, here, 1),
         below = row + BrightnessOfRow(picture, here, -1);
    vec4 around = vec4(above.xy + above.yz, below.xy + below.yz) * 0.25;    // brightness at the corners of the pixel: two above, two below
    float darkest = min(min(around.x, around.y), min(around.z, around.w));
    float brightest = max(max(around.x, around.y), max(around.z, around.w));
    vec2 along = vec2(around.x + around.y - around.z - around.w, around.x + around.z - around.y - around.w);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.01 + 0.12 * darkest), -8.0, 8.0);

    // Away from edges, `lookups` is 0, so the loop below takes no time. An `if` would save nothing with software rendering, which always
    // runs both branches.
    int lookups = int(step(max(0.02, brightest * 0.06), brightest - darkest)) * 4;
    vec2 size = vec2(textureSize(picture, 0));
    vec4 near = vec4(0.0), wide = vec4(0.0);    // near: average colour of the two nearest samples; wide: of all four
    for (int i = 0; i < lookups; ++i)
    {
        vec4 found = textureLod(picture, (pixel + along * (float(i & 1) - 0.5) * (i < 2 ? 0.3333333 : 1.0)) / size, 0.0);
        near += i < 2 ? found * 0.5 : vec4(0.0);
        wide += found * 0.25;
    }
    float mixed = Brightness(wide);
    vec4 smoothed = mixed < darkest || mixed > brightest ? near : wide;    // `near` if `wide` includes colours from beyond the edge
    return lookups > 0 ? smoothed : texelFetch(picture, here, 0);
}
)";

const RenderTarget& AntialiasedTarget::Start(glm::ivec2 size, bool hasSamples)
{
    constexpr int interval = 600;    // number of images between attempts to shrink the target
    _needed = glm::max(_needed, size);
    const bool mayShrink = ++_images % interval == 0;
    if (const glm::ivec2 capacity = mayShrink ? std::exchange(_needed, size) : glm::max(_capacity, size);
        capacity != _capacity || hasSamples != _hasSamples)
    {
        _target = {};    // free the old memory before allocating more
        _colours = {};
        _depth = {};
        _colours = hasSamples ? Texture() : Texture(capacity);
        _depth = hasSamples ? Texture() : Texture(capacity, Texture::Format::ReadableDepth, Texture::Nearest);
        _target = hasSamples ? RenderTarget(capacity, samples) : RenderTarget(&_colours, &_depth);
        _capacity = capacity;
        _hasSamples = hasSamples;
    }
    _target.Restrict(size);
    return _target;
}

bool AntialiasedTarget::ResolveTo(const RenderTarget& target)
{
    if (_hasSamples)
        return _target.CopyTo(target);

    if (!_filter.Name())
        _filter = Shader(fullScreenVertexShader, std::string(FilterShader).append(resolveText));
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    target.Bind();
    _colours.Bind(0);
    _filter.Use();
    DrawFullScreen();
    return true;
}
