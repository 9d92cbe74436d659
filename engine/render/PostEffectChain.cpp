#include "engine/render/PostEffectChain.h"

#include "engine/base/Clock.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

#include <epoxy/gl.h>

namespace
{
constexpr std::string_view before = R"(
in vec2 at;
out vec4 result;
uniform sampler2D picture, softened;
uniform vec4 values;
uniform vec3 dark, middle, light;
uniform vec2 pixel;
uniform float aspect;    // its width for a height of 1
uniform float time;

vec3 Picture(vec2 point)
{
    return textureLod(picture, point, 0.0).rgb;
}

vec3 Blurred(vec2 point)
{
    return textureLod(softened, point, 0.0).rgb;
}

vec2 AspectCorrected(vec2 point)    // in heights of the picture
{
    return vec2(point.x * aspect, point.y);
}

float Grey(vec3 colour)
{
    return dot(colour, vec3(0.299, 0.587, 0.114));
}

float Edge(vec2 point, float width)    // how much the colours change from corner to corner of a square, so wide in heights of the picture
{
    vec2 up = vec2(width / aspect, width) * 0.5, down = vec2(up.x, -up.y);
    vec3 rising = Picture(point + up) - Picture(point - up), falling = Picture(point + down) - Picture(point - down);
    return sqrt(dot(rising, rising) + dot(falling, falling));
}

float Stroke(vec2 point, float width)    // the same, and what is thinner than that is filled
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

float Noise(vec2 point)    // 0 to 1, softly; a hill a unit
{
    vec2 cell = floor(point), inside = point - cell;
    inside = inside * inside * (3.0 - 2.0 * inside);
    return mix(mix(Chance(cell), Chance(cell + vec2(1, 0)), inside.x), mix(Chance(cell + vec2(0, 1)), Chance(cell + vec2(1, 1)), inside.x), inside.y);
}
)";

constexpr std::string_view unchanged = "vec3 Change(vec2 at) { return Picture(at); }";

// Half of a soft spot: once across, once upwards.
constexpr std::string_view softenerText = R"(
in vec2 at;
out vec4 result;
uniform sampler2D picture;
uniform vec2 way;
void main()
{
    vec4 sum = textureLod(picture, at, 0.0) * 0.227;
    sum += (textureLod(picture, at + way * 1.385, 0.0) + textureLod(picture, at - way * 1.385, 0.0)) * 0.316;
    sum += (textureLod(picture, at + way * 3.231, 0.0) + textureLod(picture, at - way * 3.231, 0.0)) * 0.0703;
    result = sum;
}
)";

constexpr int softness = 4;    // how much smaller the soft copy is

Vector3 Channels(const Colour& colour)
{
    return {colour.red, colour.green, colour.blue};
}
}

const RenderTarget& PostEffectChain::Start(glm::ivec2 size)
{
    _rested = 0;
    return Fit(_sheets[0], size);
}

void PostEffectChain::Rest()
{
    constexpr int longEnough = 300;
    if (++_rested == longEnough)
        *this = {};
}

const RenderTarget& PostEffectChain::Fit(Sheet& sheet, glm::ivec2 size)
{
    if (sheet.colours.Size() != size)
    {
        sheet = {};    // the old one makes room first
        sheet.colours = Texture(size);
        sheet.target = RenderTarget(&sheet.colours, nullptr);
    }
    return sheet.target;
}

PostEffectChain::Step& PostEffectChain::StepOf(const std::string& effect)
{
    const auto [known, isNew] = _steps.try_emplace(effect);
    Step& step = known->second;
    if (isNew)
    {
        const size_t dot = effect.find('.');
        std::string look = dot == effect.npos ? "Change" : effect.substr(dot + 1);
        std::optional<std::string> text =
            effect.empty() ? std::string(unchanged) : Content::Read("effects/" + effect.substr(0, dot) + ".glsl");
        if (!text || text->find("vec3 " + look + "(") == text->npos)
        {
            MyDebug::LogError("> PostEffect: there is no effect " + effect);
            text = unchanged;
            look = "Change";
        }
        step.shader = Shader(fullScreenVertexShader, std::string(before).append(*text).append("\nvoid main() { result = vec4(clamp(" +
                                                                                              look + "(at), 0.0, 1.0), 1.0); }\n"));
        step.isSoftening = step.shader.Has("softened");
    }
    return step;
}

void PostEffectChain::Soften(const Texture& picture)
{
    const glm::ivec2 size = glm::max(picture.Size() / softness, 1);
    const Vector2 pixel = 1.0f / Vector2(size);
    if (!_softener.Name())
        _softener = Shader(fullScreenVertexShader, softenerText);
    _softener.Use();
    const Texture* from = &picture;
    for (int round = 0; round < 4; ++round)
    {
        Sheet& to = _soft[round % 2];
        Fit(to, size).Bind();
        from->Bind(0);
        _softener.Set("way", round % 2 == 0 ? Vector2(pixel.x, 0) : Vector2(0, pixel.y));
        DrawFullScreen();
        from = &to.colours;
    }
}

void PostEffectChain::Run(const std::vector<PostEffect*>& effects, const RenderTarget& screen)
{
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    const auto isPassed = [&](const auto& step)
    { return !step.first.empty() && std::ranges::find(effects, step.first, &PostEffect::effect) == effects.end(); };
    std::erase_if(_steps, isPassed);    // there are dozens of filters
    if (effects.empty())
        Draw(nullptr, _sheets[0].colours, screen);
    for (size_t index = 0; index < effects.size(); ++index)
        Draw(effects[index], _sheets[index % 2].colours,
             index + 1 < effects.size() ? Fit(_sheets[(index + 1) % 2], _sheets[0].colours.Size()) : screen);
}

void PostEffectChain::Draw(const PostEffect* effect, const Texture& picture, const RenderTarget& target)
{
    Step& step = StepOf(effect ? effect->effect : "");
    if (step.isSoftening)
        Soften(picture);

    const Vector2 size = picture.Size();
    target.Bind();
    picture.Bind(0);
    _soft[1].colours.Bind(1);
    step.shader.Use();
    step.shader.Set("softened", 1);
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
