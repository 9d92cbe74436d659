#include "engine/render/SpriteSheets.h"

#include "engine/input/Screen.h"
#include "engine/render/Sprites.h"

#include <malloc.h>

namespace
{
constexpr int usualWidth = 1080;    // pixels; sprites are drawn for screens half as wide again
constexpr int longEnough = 600;     // frames

struct Room
{
    glm::ivec2 corner, size;
};

struct Sheet
{
    int height = SpriteSheets::Size;
    Texture texture;
    std::vector<Room> free{{{0, 0}, {SpriteSheets::Size, height}}};
    std::vector<std::pair<const SpriteData*, glm::ivec2>> waiting;    // to be brought to their places
};

struct State
{
    std::vector<Sheet> sheets = std::vector<Sheet>(1);
    std::unordered_map<const SpriteData*, SpriteSheets::Place> places;
    int frame = 0;
    bool isLarge = false;    // which pictures of the sprites they hold
};

State& TheState()
{
    static auto* state = new State;    // the machine goes before it does
    return *state;
}

// Where it fits most closely. What is left beside it and below it stays free, the larger of both in one piece.
std::optional<glm::ivec2> FindRoom(Sheet& sheet, glm::ivec2 size)
{
    const auto left = [&](const Room& room)
    {
        const glm::ivec2 beyond = room.size - size;
        return glm::any(glm::lessThan(beyond, glm::ivec2(0))) ? INT_MAX : std::max(beyond.x, beyond.y);
    };
    const auto closest = std::ranges::min_element(sheet.free, {}, left);
    if (closest == sheet.free.end() || left(*closest) == INT_MAX)
        return {};

    const auto [corner, whole] = *closest;
    const glm::ivec2 beyond = whole - size;
    const bool isWide = beyond.x * whole.y > beyond.y * whole.x;
    sheet.free.erase(closest);
    sheet.free.push_back({{corner.x + size.x, corner.y}, {beyond.x, isWide ? whole.y : size.y}});
    sheet.free.push_back({{corner.x, corner.y + size.y}, {isWide ? size.x : whole.x, beyond.y}});
    return corner;
}

// One pixel for each four.
std::vector<glm::u8vec4> Halved(const std::vector<glm::u8vec4>& pixels, int width)
{
    std::vector<glm::u8vec4> halved;
    halved.reserve(pixels.size() / 4);
    for (const glm::u8vec4* row = pixels.data(); row < pixels.data() + pixels.size(); row += 2 * static_cast<ptrdiff_t>(width))
        for (const glm::u8vec4* pixel = row; pixel < row + width; pixel += 2)
            halved.emplace_back(
                (glm::uvec4(pixel[0]) + glm::uvec4(pixel[1]) + glm::uvec4(pixel[width]) + glm::uvec4(pixel[width + 1]) + 2u) / 4u);
    return halved;
}

// What has been seen lately would fill half of the sheets after the first.
bool IsMostlyUnseen(const State& state)
{
    float seen = 0, room = -SpriteSheets::Size;    // rows
    for (const Sheet& sheet : state.sheets)
        room += static_cast<float>(sheet.height);
    for (const auto& [sprite, place] : state.places)
        if (state.frame - place.seen < longEnough)
            seen += (place.high.x - place.low.x) * (place.high.y - place.low.y) * static_cast<float>(state.sheets[place.sheet].height);
    return seen * 2 < room;
}
}

const SpriteSheets::Place& SpriteSheets::Find(const SpriteData& sprite)
{
    State& state = TheState();
    const auto [known, isNew] = state.places.try_emplace(&sprite);
    Place& place = known->second;
    place.seen = state.frame;
    if (!isNew)
        return place;

    const glm::ivec2 room = sprite.SizeInAtlas(state.isLarge);
    std::optional<glm::ivec2> corner = FindRoom(state.sheets[0], room);
    while (!corner)
    {
        if (++place.sheet == static_cast<int>(state.sheets.size()))
            state.sheets.push_back({.height = room.y > Size / 2 ? Size : Size / 2});    // one whole sheet takes nearly all that is seen
        corner = FindRoom(state.sheets[place.sheet], room);
    }
    Sheet& sheet = state.sheets[place.sheet];
    sheet.waiting.emplace_back(&sprite, *corner);

    const float scale = state.isLarge ? 1 : 2 / 3.0f;
    const Vector2 size(Size, sheet.height);
    place.low = (Vector2(*corner) + SpriteData::Margin * scale) / size;
    place.high = place.low + Vector2(sprite.Width, sprite.Height) * scale / size;
    return place;
}

const Texture& SpriteSheets::Get(int index)
{
    Sheet& sheet = TheState().sheets[index];
    if (!sheet.texture.Name())
        sheet.texture = Texture({Size, sheet.height}, Texture::Format::Colours, Texture::Linear | Texture::Mipmapped);
    for (const auto& [sprite, corner] : std::exchange(sheet.waiting, {}))
    {
        const glm::ivec2 size = sprite->SizeInAtlas(TheState().isLarge);
        std::vector<glm::u8vec4> pixels = Sprites::PixelsOf(*sprite, TheState().isLarge);
        sheet.texture.Write(corner, size, pixels.data());
        for (int level = 1; level < Texture::MipLevels; ++level)
        {
            pixels = Halved(pixels, size.x >> (level - 1));
            sheet.texture.Write(corner >> level, size >> level, pixels.data(), level);
        }
    }
    return sheet.texture;
}

void SpriteSheets::MakeRoom()
{
    State& state = TheState();
    const bool isLarge = Screen::Width() > usualWidth;
    const bool isTime = ++state.frame % longEnough == 0;
    if (isLarge != state.isLarge || (isTime && IsMostlyUnseen(state)))
    {
        const int frame = state.frame;
        Texture first = std::move(state.sheets[0].texture);    // making it takes longer than filling it
        state = {.frame = frame, .isLarge = isLarge};
        state.sheets[0].texture = std::move(first);
        malloc_trim(0);    // much else has gone with what they showed
    }
}
