#include "engine/render/DepthOfField.h"

#include <epoxy/gl.h>

namespace
{
constexpr float widest = 0.008f;    // how far a point spreads at most, as a share of the picture's height

// How much a point blurs: 0 in focus, to 1 behind it and to -1 before it. A figure stays sharp from its nose to its tail.
constexpr std::string_view lensText = R"(
in vec2 at;
out vec4 result;
uniform sampler2D colours;
uniform highp sampler2D distances;
uniform vec3 lens;    // two numbers of the projection; the distance in focus

float Blur(vec2 point)
{
    float distance = lens.y / (texture(distances, point).r * 2.0 - 1.0 - lens.x);
    float beside = (distance - lens.z) / distance;
    return clamp(sign(beside) * max(abs(beside) - 0.12, 0.0) / 0.88, -1.0, 1.0);
}
)";

constexpr std::string_view measureText = R"(
void main()
{
    result = vec4(texture(colours, at).rgb, Blur(at) * 0.5 + 0.5);
}
)";

// Points around this one give it some of their light, if they spread so far. What lies in focus gives none to what lies behind it.
constexpr std::string_view blurText = R"(
in vec2 at;
out vec4 result;
uniform sampler2D colours;
uniform vec2 radius;

void main()
{
    vec4 middle = texture(colours, at);
    float own = middle.a * 2.0 - 1.0, near = 0.0;
    vec4 sum = vec4(middle.rgb, 1.0);
    for (int i = 1; i <= 40; ++i)
    {
        float far = sqrt(float(i) / 40.0), turn = float(i) * 2.3999632;
        vec4 other = texture(colours, at + vec2(cos(turn), sin(turn)) * far * radius);
        float spread = other.a * 2.0 - 1.0;
        float reach = spread > own ? min(abs(spread), abs(own)) : abs(spread);
        float weight = smoothstep(far - 0.25, far + 0.05, reach);
        sum += vec4(other.rgb, 1.0) * weight;
        near += spread < min(own, 0.0) ? weight : 0.0;
    }
    result = vec4(sum.rgb / sum.a, min(near / 20.0, 1.0));
}
)";

constexpr std::string_view joinText = R"(
uniform sampler2D blurred;

void main()
{
    vec3 sharp = texture(colours, at).rgb;
    vec4 soft = texture(blurred, at);
    bool isSky = texture(distances, at).r > 0.9999;    // its stars would vanish; they stay
    vec3 blurry = isSky ? max(sharp, soft.rgb) : soft.rgb;
    float share = max(smoothstep(0.02, 0.3, abs(Blur(at))), soft.a);
    result = vec4(mix(sharp, blurry, share), 1.0);
}
)";

void DrawOn(const RenderTarget& target)
{
    target.Bind();
    DrawFullScreen();
}
}

void DepthOfField::Draw(const Camera& camera, const RenderTarget& world, const RenderTarget& screen)
{
    if (!_blur.Name())
    {
        _measure = Shader(fullScreenVertexShader, std::string(lensText).append(measureText));
        _blur = Shader(fullScreenVertexShader, blurText);
        _join = Shader(fullScreenVertexShader, std::string(lensText).append(joinText));
    }
    const glm::ivec2 size = world.Size();
    if (_sheets.colours.Size() != size)
    {
        _sheets.colours = Texture(size);
        _sheets.distances = Texture(size, Texture::Format::ReadableDepth, Texture::Nearest);
        _sheets.sharpTarget = RenderTarget(&_sheets.colours, &_sheets.distances);
        _sheets.half = Texture((size + 1) / 2);
        _sheets.halfTarget = RenderTarget(&_sheets.half, nullptr);
        _sheets.blurred = Texture((size + 1) / 2);
        _sheets.blurredTarget = RenderTarget(&_sheets.blurred, nullptr);
    }
    world.CopyTo(_sheets.sharpTarget, true);

    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    _sheets.colours.Bind(0);
    _sheets.distances.Bind(1);
    const Matrix4 projection = camera.ProjectionMatrix();
    const Vector3 lens(projection[2][2], projection[3][2], camera.focusDistance);
    for (Shader* shader : {&_measure, &_join})
    {
        shader->Use();
        shader->Set("distances", 1);
        shader->Set("lens", lens);
    }

    _measure.Use();
    DrawOn(_sheets.halfTarget);
    _sheets.half.Bind(0);
    _blur.Use();
    _blur.Set("radius", Vector2(widest * static_cast<float>(size.y) / static_cast<float>(size.x), widest));
    DrawOn(_sheets.blurredTarget);
    _sheets.colours.Bind(0);
    _sheets.blurred.Bind(2);
    _join.Use();
    _join.Set("blurred", 2);
    DrawOn(screen);
}

void DepthOfField::ReleaseMemory()
{
    _sheets = {};
}
