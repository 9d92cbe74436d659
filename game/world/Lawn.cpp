#include "game/world/Lawn.h"

#include "engine/layout/Layout.h"
#include "engine/paths/Paths.h"
#include "engine/render/ModelRenderer.h"
#include "engine/render/Models.h"
#include "engine/render/Renderer.h"

LAYOUT(Lawn);

namespace
{
// Two kinds of plants that grow together in groups: `middle` in the centre, surrounded by the smaller `around`.
struct Family
{
    const char *middle, *around;
};

constexpr std::array<Family, 8> families{{{"GrassTall", "GrassRound"},
                                          {"GrassTall", "GrassLow"},
                                          {"GrassRound", "GrassLow"},
                                          {"GrassRound", "Clover"},
                                          {"GrassTall", "Daisy"},
                                          {"GrassRound", "Buttercup"},
                                          {"GrassLow", "Violet"},
                                          {"Clover", "GrassLow"}}};

// A grid of small squares that tells where the ground's model is green.
class Greens
{
public:
    explicit Greens(const ModelData& ground)
        : _corner(ground.Minimum.x, ground.Minimum.z),
          _size(glm::ivec2((Vector2(ground.Maximum.x, ground.Maximum.z) - _corner) / Width) + 1),
          _squares(static_cast<size_t>(_size.x) * _size.y)
    {
        const auto [vertices, indices] = Models::Read(ground);
        for (size_t index = 0; index < indices.size(); index += 3)
            Paint(vertices[indices[index]], vertices[indices[index + 1]], vertices[indices[index + 2]]);
    }

    struct Square
    {
        float height = 0;
        float tone = 0;    // brightness, 1 for the usual green; 0 where the ground isn't green
    };

    // Returns the square at `place` if it and its four neighbours are green, otherwise nullptr.
    const Square* Find(Vector2 place) const
    {
        const glm::ivec2 square(glm::floor((place - _corner) / Width));
        for (const glm::ivec2 side : {glm::ivec2(0), {1, 0}, {-1, 0}, {0, 1}, {0, -1}})
            if (const glm::ivec2 at = square + side; glm::clamp(at, glm::ivec2(0), _size - 1) != at || At(at).tone == 0)
                return nullptr;
        return &At(square);
    }

private:
    static constexpr float Width = 0.3f;    // width of a square, in metres
    static constexpr float grass = 0xC2;    // green channel of the usual grass colour

    const Square& At(glm::ivec2 square) const { return _squares[static_cast<size_t>(square.y) * _size.x + square.x]; }

    void Paint(const VertexData& one, const VertexData& other, const VertexData& third)
    {
        const auto [red, green, blue, glow] = one.Colour;
        const bool isGreen = green > red * 1.1f && green > blue * 1.1f;
        const auto place = [this](const VertexData& vertex)
        { return (Vector2(vertex.Position.x, vertex.Position.z) - _corner) / Width - 0.5f; };
        const Vector2 from = place(one), along = place(other) - from, across = place(third) - from;
        const float size = along.x * across.y - along.y * across.x;
        if (!isGreen || std::abs(size) < 1e-6f || Vector3(one.Normal).y < 0.7f)
            return;
        const Vector2 low = glm::ceil(from + glm::min(glm::min(along, across), Vector2(0))),
                      high = from + glm::max(glm::max(along, across), Vector2(0));
        for (float y = low.y; y <= high.y; ++y)
            for (float x = low.x; x <= high.x; ++x)
            {
                const Vector2 way = Vector2(x, y) - from;
                const float second = (way.x * across.y - way.y * across.x) / size, last = (along.x * way.y - along.y * way.x) / size;
                if (second < 0 || last < 0 || second + last > 1)
                    continue;
                const auto mix = [&](float first, float next, float end) { return first + (next - first) * second + (end - first) * last; };
                _squares[static_cast<size_t>(y) * _size.x + static_cast<size_t>(x)] = {
                    mix(one.Position.y, other.Position.y, third.Position.y), mix(one.Colour[1], other.Colour[1], third.Colour[1]) / grass};
            }
    }

    Vector2 _corner;
    glm::ivec2 _size;
    std::vector<Square> _squares;
};
}

void Lawn::OnStart()
{
    const auto* ground = GetComponent<Model>();
    if (!Renderer::IsOpen() || !ground || !ground->Data())
        return;

    constexpr float apart = 1.7f;    // metres between two groups of plants
    const Greens greens(*ground->Data());
    std::minstd_rand chance(7);
    const auto between = [&chance](float least, float most) { return glm::mix(least, most, static_cast<float>(chance() % 4096) / 4096); };
    const Vector3 low = ground->Data()->Minimum, high = ground->Data()->Maximum;
    for (float z = low.z; z < high.z; z += apart)
        for (float x = low.x; x < high.x; x += apart)
        {
            const Vector2 home(x + between(0, apart), z + between(0, apart));
            const Family& family = families[chance() % families.size()];
            const float width = between(0.35f, 1), tone = between(0.96f, 1.06f);
            for (int count = static_cast<int>(width * 11); count > 0; --count)
            {
                const float angle = between(0, 2 * glm::pi<float>()), away = std::sqrt(between(0, 1));
                const Vector2 place = home + Vector2(std::cos(angle), std::sin(angle)) * (away * width);
                if (const Greens::Square* green = greens.Find(place))
                    plants.push_back({.data = Models::Find(away < 0.6f ? family.middle : family.around),
                                      .position = Owner()->ToWorld({place.x, green->height, place.y}),
                                      .turn = angle * 3,
                                      .size = between(1, 1.4f) * (1.25f - 0.4f * away),
                                      .tone = green->tone * tone,
                                      .isShown = false});
            }
        }
}

// Finds baskets, mushrooms and other low things that plants mustn't grow through. The lawn has to look for them itself, because Paths
// only knows obstacles that characters walk around, and characters step over these things.
void Lawn::FindLowThings()
{
    constexpr float highest = 1, widest = 3, room = 0.2f;
    _things.clear();
    for (const Model* model : ModelRenderer::All())
    {
        if (!model->Data() || !model->Data()->Bones.empty())
            continue;
        const Vector3 size = (model->Data()->Maximum - model->Data()->Minimum) * model->Owner()->Scale();
        const float width = std::max(size.x, size.z);
        if (size.y < highest && width < widest)
            _things.emplace_back(model->Owner()->ToWorld((model->Data()->Maximum + model->Data()->Minimum) / 2.0f), width / 2 + room);
    }
}

// Returns true if a plant has room at `place`: no low thing is too close, and characters can walk there. The nearest walkable point may be
// up to `tolerance` metres away, because the navigation mesh doesn't follow hills exactly. On low ground, the tolerance is small.
// Otherwise, plants would grow through planks that lie just above the lawn.
bool Lawn::HasRoom(Vector3 place) const
{
    const float tolerance = std::clamp(place.y * 0.4f, 0.06f, 0.5f);
    return std::ranges::none_of(_things, [&](const Vector4& thing) { return glm::distance(Vector3(thing), place) < thing.w; }) &&
           glm::distance(Paths::Nearest(place, Paths::Places::Walkable), place) < tolerance;
}

// In the first frame, checks for every plant whether something else stands in its place. Later, checks only a few plants near the camera.
void Lawn::OnUpdate()
{
    // Limits per frame. The search for plants near the camera also needs one: if there are none, it would go through all ten thousand.
    constexpr int mostChecks = 12;
    constexpr size_t searchLimit = 300;
    const Camera* camera = Camera::Main();
    int checks = 0;
    for (size_t count = _isGrown ? std::min(plants.size(), searchLimit) : plants.size(); count > 0 && (checks < mostChecks || !_isGrown);
         --count)
    {
        if (_next == 0)
            FindLowThings();
        Plant& plant = plants[_next];
        _next = (_next + 1) % plants.size();
        if (_isGrown && camera && glm::distance(camera->Owner()->Position(), plant.position) > reach)
            continue;
        plant.isShown = HasRoom(plant.position);
        ++checks;
    }
    _isGrown = true;
}
