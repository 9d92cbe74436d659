#include "engine/picture/EdgeSmoother.h"

#include <epoxy/gl.h>

namespace
{
constexpr int samples = 4;

// Where brightness jumps it mixes along the edge, as far as the edge is flat; what is smooth already stays as it is.
constexpr std::string_view filterText = R"(
in vec2 at;
out vec4 result;
uniform sampler2D picture;
uniform vec2 part, pixel;    // what is used of the picture; one over its size

vec3 Colour(vec2 offset)
{
    return textureLod(picture, at * part + offset * pixel, 0.0).rgb;
}

float Bright(vec3 colour)
{
    return dot(colour, vec3(0.3, 0.6, 0.1));
}

void main()
{
    vec4 around = vec4(Bright(Colour(vec2(-0.5, 0.5))), Bright(Colour(vec2(0.5, 0.5))), Bright(Colour(vec2(-0.5, -0.5))), Bright(Colour(vec2(0.5, -0.5))));
    float darkest = min(min(around.x, around.y), min(around.z, around.w));
    float brightest = max(max(around.x, around.y), max(around.z, around.w));
    vec2 along = vec2(around.x + around.y - around.z - around.w, around.x + around.z - around.y - around.w);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.01 + 0.12 * darkest), -8.0, 8.0);
    along *= step(max(0.02, brightest * 0.06), brightest - darkest);

    vec3 near = (Colour(along / -6.0) + Colour(along / 6.0)) * 0.5;
    vec3 wide = (Colour(along / -2.0) + Colour(along / 2.0)) * 0.25 + near * 0.5;
    float mixed = Bright(wide);
    result = vec4(mixed < darkest || mixed > brightest ? near : wide, 1.0);    // it may reach beyond the edge
}
)";
}

const RenderTarget& EdgeSmoother::Start(glm::ivec2 size, bool hasSamples)
{
    if (const glm::ivec2 room = glm::max(_room, size); room != _room || hasSamples != _hasSamples)
    {
        _drawn = {};    // the old one makes room first
        _colours = hasSamples ? Texture() : Texture(room);
        _distances = hasSamples ? Texture() : Texture(room, Texture::Format::Distance, Texture::Sharp);
        _drawn = hasSamples ? RenderTarget(room, samples) : RenderTarget(&_colours, &_distances);
        _room = room;
        _hasSamples = hasSamples;
    }
    _drawn.Use(size);
    return _drawn;
}

bool EdgeSmoother::ShowOn(const RenderTarget& target)
{
    if (_hasSamples)
        return _drawn.CopyTo(target);
    Filter(target);
    return true;
}

void EdgeSmoother::Filter(const RenderTarget& target)
{
    if (!_filter.Name())
        _filter = Shader(wholeTarget, filterText);
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    target.Bind();
    _colours.Bind(0);
    _filter.Use();
    _filter.Set("part", Vector2(target.Size()) / Vector2(_room));
    _filter.Set("pixel", 1.0f / Vector2(_room));
    DrawWholeTarget();
}
