#include "engine/render/PostEffectChain.h"

#include "engine/base/Clock.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

#include <epoxy/gl.h>

namespace
{
// GLSL code that is prepended to every effect. PostEffect.h describes its functions and values.
constexpr std::string_view prelude = R"(
in vec2 at;
out vec4 result;
uniform sampler2D picture, blurred;
uniform vec4 values;
uniform vec3 dark, middle, light;
uniform vec2 pixel;
uniform float aspect;
uniform float time;

vec3 Picture(vec2 point)
{
    return textureLod(picture, point, 0.0).rgb;
}

vec3 Blurred(vec2 point)
{
    return textureLod(blurred, point, 0.0).rgb;
}

vec2 AspectCorrected(vec2 point)
{
    return vec2(point.x * aspect, point.y);
}

float Grey(vec3 colour)
{
    return dot(colour, vec3(0.299, 0.587, 0.114));
}

// Returns how much the colours at diagonally opposite corners of a square around the point differ.
float Edge(vec2 point, float width)
{
    vec2 up = vec2(width / aspect, width) * 0.5, down = vec2(up.x, -up.y);
    vec3 rising = Picture(point + up) - Picture(point - up), falling = Picture(point + down) - Picture(point - down);
    return sqrt(dot(rising, rising) + dot(falling, falling));
}

// Returns how much the point's colour differs from the colours at the corners of a square around it. Unlike Edge, this function also finds
// the middle of thin shapes.
float Stroke(vec2 point, float width)
{
    vec2 up = vec2(width / aspect, width) * 0.5, down = vec2(up.x, -up.y);
    vec3 own = Picture(point), a = Picture(point + up) - own, b = Picture(point - up) - own, c = Picture(point + down) - own,
         d = Picture(point - down) - own;
    return sqrt(dot(a, a) + dot(b, b) + dot(c, c) + dot(d, d));
}

float Chance(vec2 cell)
{
    vec3 mixed = fract(cell.xyx * 0.1031);
    mixed += dot(mixed, mixed.yzx + 33.33);
    return fract((mixed.x + mixed.y) * mixed.z);
}

float Noise(vec2 point)
{
    vec2 cell = floor(point), inside = point - cell;
    inside = inside * inside * (3.0 - 2.0 * inside);
    return mix(mix(Chance(cell), Chance(cell + vec2(1, 0)), inside.x), mix(Chance(cell + vec2(0, 1)), Chance(cell + vec2(1, 1)), inside.x), inside.y);
}
)";

constexpr std::string_view unchanged = "vec3 Change(vec2 at) { return Picture(at); }";    // an effect that only copies the image

// One pass of a Gaussian blur, either horizontal or vertical. `direction` is the offset to the next pixel in that direction.
constexpr std::string_view blurFragmentShader = R"(
in vec2 at;
out vec4 result;
uniform sampler2D picture;
uniform vec2 direction;
void main()
{
    vec4 sum = textureLod(picture, at, 0.0) * 0.227;
    sum += (textureLod(picture, at + direction * 1.385, 0.0) + textureLod(picture, at - direction * 1.385, 0.0)) * 0.316;
    sum += (textureLod(picture, at + direction * 3.231, 0.0) + textureLod(picture, at - direction * 3.231, 0.0)) * 0.0703;
    result = sum;
}
)";

constexpr int blurScale = 4;    // the blurred copy is smaller than the image by this factor, in both width and height

Vector3 Channels(const Colour& colour)
{
    return {colour.red, colour.green, colour.blue};
}
}

const RenderTarget& PostEffectChain::Start(glm::ivec2 size)
{
    _skippedFrames = 0;
    return Resize(_images[0], size);
}

void PostEffectChain::SkipFrame()
{
    constexpr int longEnough = 300;    // after this many frames without effects, the textures and shaders are freed
    if (++_skippedFrames == longEnough)
        *this = {};
}

// Returns the buffer's render target. Recreates the buffer first if its size differs from `size`.
const RenderTarget& PostEffectChain::Resize(Buffer& buffer, glm::ivec2 size)
{
    if (buffer.colours.Size() != size)
    {
        buffer = {};    // free the old memory before allocating more
        buffer.colours = Texture(size);
        buffer.target = RenderTarget(&buffer.colours, nullptr);
    }
    return buffer.target;
}

// Returns the shader of an effect, compiling it on first use. An empty name stands for an effect that only copies the image.
PostEffectChain::Step& PostEffectChain::StepOf(const std::string& effect)
{
    const auto [known, isNew] = _steps.try_emplace(effect);
    Step& step = known->second;
    if (isNew)
    {
        const size_t dot = effect.find('.');
        const std::string file = "effects/" + effect.substr(0, dot) + ".glsl";
        std::string function = dot == effect.npos ? "Change" : effect.substr(dot + 1);
        std::optional<std::string> text = effect.empty() ? std::string(unchanged) : Content::Read(file);
        if (!text || text->find("vec3 " + function + "(") == text->npos)
        {
            MyDebug::LogError("> PostEffect: " + file + (text ? " has no function vec3 " + function + "(vec2 at)" : " doesn't exist"));
            text = unchanged;
            function = "Change";
        }
        // "#line 1" restarts the line numbers, so that the compiler's error messages refer to the lines of the effect's own file.
        const std::string fragmentText = std::string(prelude)
                                             .append("#line 1\n")
                                             .append(*text)
                                             .append("\nvoid main() { result = vec4(clamp(" + function + "(at), 0.0, 1.0), 1.0); }\n");
        step.shader = Shader(fullScreenVertexShader, fragmentText, file);
        step.needsBlur = step.shader.Has("blurred");
    }
    return step;
}

// Draws a blurred copy of the image into _blurred[1].
void PostEffectChain::Blur(const Texture& image)
{
    const glm::ivec2 size = glm::max(image.Size() / blurScale, 1);
    const Vector2 pixel = 1.0f / Vector2(size);
    if (!_blurShader.Name())
        _blurShader = Shader(fullScreenVertexShader, blurFragmentShader);
    _blurShader.Use();
    const Texture* from = &image;
    for (int round = 0; round < 4; ++round)
    {
        Buffer& to = _blurred[round % 2];
        Resize(to, size).Bind();
        from->Bind(0);
        _blurShader.Set("direction", round % 2 == 0 ? Vector2(pixel.x, 0) : Vector2(0, pixel.y));
        DrawFullScreen();
        from = &to.colours;
    }
}

void PostEffectChain::Run(const std::vector<PostEffect*>& effects, const RenderTarget& screen)
{
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    const auto isUnused = [&](const auto& step)
    { return !step.first.empty() && std::ranges::find(effects, step.first, &PostEffect::effect) == effects.end(); };
    std::erase_if(_steps, isUnused);    // frees the shaders of unused effects, so that those of dozens of photo filters don't pile up
    if (effects.empty())
        Draw(nullptr, _images[0].colours, screen);
    for (size_t index = 0; index < effects.size(); ++index)
        Draw(effects[index], _images[index % 2].colours,
             index + 1 < effects.size() ? Resize(_images[(index + 1) % 2], _images[0].colours.Size()) : screen);
}

// Applies an effect to the image, and draws the result to the target. If `effect` is nullptr, only copies the image.
void PostEffectChain::Draw(const PostEffect* effect, const Texture& image, const RenderTarget& target)
{
    Step& step = StepOf(effect ? effect->effect : "");
    if (step.needsBlur)
        Blur(image);

    const Vector2 size = image.Size();
    target.Bind();
    image.Bind(0);
    _blurred[1].colours.Bind(1);
    step.shader.Use();
    step.shader.Set("blurred", 1);
    if (effect)
    {
        step.shader.Set("values", effect->values);
        step.shader.Set("dark", Channels(effect->dark));
        step.shader.Set("middle", Channels(effect->middle));
        step.shader.Set("light", Channels(effect->light));
    }
    step.shader.Set("pixel", 1.0f / size);
    step.shader.Set("aspect", size.x / size.y);
    step.shader.Set("time", static_cast<float>(std::fmod(Clock::Time(), 3600.0)));
    DrawFullScreen();
}
