#include "engine/render/DepthOfField.h"

#include <epoxy/gl.h>

namespace
{
constexpr float maxRadius = 0.008f;    // maximum blur radius, as a fraction of the image height

// GLSL code shared by the shaders that read the depth. Its function Blur returns how much a point is blurred: 0 in focus, up to 1 behind
// the focus, and down to -1 in front of it. Points near the focus stay completely sharp, so that a character is sharp from nose to tail.
constexpr std::string_view lensText = R"(
in vec2 at;
out vec4 result;
uniform sampler2D colours;
uniform highp sampler2D depth;
uniform vec3 lens;    // xy: the elements [2][2] and [3][2] of the projection matrix; z: the focus distance in metres

float Blur(vec2 point)
{
    float distance = lens.y / (texture(depth, point).r * 2.0 - 1.0 - lens.x);
    float outOfFocus = (distance - lens.z) / distance;
    return clamp(sign(outOfFocus) * max(abs(outOfFocus) - 0.12, 0.0) / 0.88, -1.0, 1.0);
}
)";

// Halves the size of the image, and stores in its alpha channel how much each pixel must be blurred: 0.5 for pixels in focus, down to 0 in
// front of the focus, and up to 1 behind it.
constexpr std::string_view measureText = R"(
void main()
{
    result = vec4(texture(colours, at).rgb, Blur(at) * 0.5 + 0.5);
}
)";

// Blurs the image: the more a pixel is out of focus, the farther its colour spreads. Pixels in focus don't spread, so they have no halo in
// the blurred background. The alpha of the result says how much of each pixel the blurred foreground covers, 0 to 1.
constexpr std::string_view blurText = R"(
in vec2 at;
out vec4 result;
uniform sampler2D colours;
uniform vec2 radius;

void main()
{
    vec4 centre = texture(colours, at);
    float ownBlur = centre.a * 2.0 - 1.0, near = 0.0;
    vec4 sum = vec4(centre.rgb, 1.0);
    for (int i = 1; i <= 40; ++i)
    {
        float far = sqrt(float(i) / 40.0), angle = float(i) * 2.3999632;    // the golden angle, which spreads samples evenly in a circle
        vec4 other = texture(colours, at + vec2(cos(angle), sin(angle)) * far * radius);
        float otherBlur = other.a * 2.0 - 1.0;
        float reach = otherBlur > ownBlur ? min(abs(otherBlur), abs(ownBlur)) : abs(otherBlur);
        float weight = smoothstep(far - 0.25, far + 0.05, reach);
        sum += vec4(other.rgb, 1.0) * weight;
        near += otherBlur < min(ownBlur, 0.0) ? weight : 0.0;
    }
    result = vec4(sum.rgb / sum.a, min(near / 20.0, 1.0));
}
)";

// Mixes the sharp and the blurred image.
constexpr std::string_view joinText = R"(
uniform sampler2D blurred;

void main()
{
    vec3 sharp = texture(colours, at).rgb;
    vec4 soft = texture(blurred, at);
    bool isSky = texture(depth, at).r > 0.9999;
    vec3 blurry = isSky ? max(sharp, soft.rgb) : soft.rgb;    // the stars in the sky stay sharp, because they would vanish if blurred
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
    if (_buffers.colours.Size() != size)
    {
        _buffers.colours = Texture(size);
        _buffers.depth = Texture(size, Texture::Format::ReadableDepth, Texture::Nearest);
        _buffers.sharpTarget = RenderTarget(&_buffers.colours, &_buffers.depth);
        _buffers.half = Texture((size + 1) / 2);
        _buffers.halfTarget = RenderTarget(&_buffers.half, nullptr);
        _buffers.blurred = Texture((size + 1) / 2);
        _buffers.blurredTarget = RenderTarget(&_buffers.blurred, nullptr);
    }
    world.CopyTo(_buffers.sharpTarget, true);

    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    _buffers.colours.Bind(0);
    _buffers.depth.Bind(1);
    const Matrix4 projection = camera.ProjectionMatrix();
    const Vector3 lens(projection[2][2], projection[3][2], camera.focusDistance);
    for (Shader* shader : {&_measure, &_join})
    {
        shader->Use();
        shader->Set("depth", 1);
        shader->Set("lens", lens);
    }

    _measure.Use();
    DrawOn(_buffers.halfTarget);
    _buffers.half.Bind(0);
    _blur.Use();
    _blur.Set("radius", Vector2(maxRadius * static_cast<float>(size.y) / static_cast<float>(size.x), maxRadius));
    DrawOn(_buffers.blurredTarget);
    _buffers.colours.Bind(0);
    _buffers.blurred.Bind(2);
    _join.Use();
    _join.Set("blurred", 2);
    DrawOn(screen);
}

void DepthOfField::ReleaseMemory()
{
    _buffers = {};
}
