#include "engine/render/SpriteSheets.h"

#include "engine/input/Screen.h"
#include "engine/render/Sprites.h"

#include <malloc.h>

namespace
{
constexpr int usualWidth = 1080;    // pixels; wider screens get the sprites' large images, which are made for a width of 1620
constexpr int longEnough = 600;     // frames; a sprite that hasn't been drawn for this long counts as unused

// A rectangle on a sheet, in pixels from the sheet's top left corner.
struct Area
{
    glm::ivec2 corner, size;
};

struct Sheet
{
    int height = SpriteSheets::Size;
    Texture texture;
    std::vector<Area> free{{{0, 0}, {SpriteSheets::Size, height}}};
    std::vector<std::pair<const SpriteData*, glm::ivec2>> waiting;    // sprites still to be uploaded, and where their top left corners go
};

struct State
{
    std::vector<Sheet> sheets = std::vector<Sheet>(1);
    std::unordered_map<const SpriteData*, SpriteSheets::Place> places;
    int frame = 0;
    bool isLarge = false;    // whether the sheets hold the sprites' large images
};

State& TheState()
{
    static auto* state = new State;    // never destroyed: the OpenGL context is gone before static destructors run
    return *state;
}

// Reserves an area of this size on the sheet and returns its top left corner. Returns nullopt if no free area is large enough. Picks the
// free area that fits most tightly. What is left of it, to the right and below, stays free.
std::optional<glm::ivec2> Reserve(Sheet& sheet, glm::ivec2 size)
{
    const auto excess = [&](const Area& area)
    {
        const glm::ivec2 beyond = area.size - size;
        return glm::any(glm::lessThan(beyond, glm::ivec2(0))) ? INT_MAX : std::max(beyond.x, beyond.y);
    };
    const auto closest = std::ranges::min_element(sheet.free, {}, excess);
    if (closest == sheet.free.end() || excess(*closest) == INT_MAX)
        return {};

    const auto [corner, whole] = *closest;
    const glm::ivec2 beyond = whole - size;
    // The rest of the area becomes two strips, one to the right and one below. The larger one also gets the bottom right corner.
    const bool isRightLarger = beyond.x * whole.y > beyond.y * whole.x;
    sheet.free.erase(closest);
    sheet.free.push_back({{corner.x + size.x, corner.y}, {beyond.x, isRightLarger ? whole.y : size.y}});
    sheet.free.push_back({{corner.x, corner.y + size.y}, {isRightLarger ? size.x : whole.x, beyond.y}});
    return corner;
}

// Returns the next mipmap level: the image at half its width and height.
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

// Returns true if clearing the sheets would free enough memory. This is the case if the recently drawn sprites would fill less than half of
// all sheets except the first, which always exists.
bool IsMostlyUnused(const State& state)
{
    float used = 0, total = -SpriteSheets::Size;    // in rows of pixels, because all sheets have the same width
    for (const Sheet& sheet : state.sheets)
        total += static_cast<float>(sheet.height);
    for (const auto& [sprite, place] : state.places)
        if (state.frame - place.lastFrame < longEnough)
            used += (place.high.x - place.low.x) * (place.high.y - place.low.y) * static_cast<float>(state.sheets[place.sheet].height);
    return used * 2 < total;
}
}

const SpriteSheets::Place& SpriteSheets::Find(const SpriteData& sprite)
{
    State& state = TheState();
    const auto [known, isNew] = state.places.try_emplace(&sprite);
    Place& place = known->second;
    place.lastFrame = state.frame;
    if (!isNew)
        return place;

    const glm::ivec2 size = sprite.SizeInAtlas(state.isLarge);
    std::optional<glm::ivec2> corner = Reserve(state.sheets[0], size);
    while (!corner)
    {
        // The sprites that don't fit on the first sheet usually need only half of another one.
        if (++place.sheet == static_cast<int>(state.sheets.size()))
            state.sheets.push_back({.height = size.y > Size / 2 ? Size : Size / 2});
        corner = Reserve(state.sheets[place.sheet], size);
    }
    Sheet& sheet = state.sheets[place.sheet];
    sheet.waiting.emplace_back(&sprite, *corner);

    const float scale = state.isLarge ? 1 : 2 / 3.0f;
    const Vector2 sheetSize(Size, sheet.height);
    place.low = (Vector2(*corner) + SpriteData::Margin * scale) / sheetSize;
    place.high = place.low + Vector2(sprite.Width, sprite.Height) * scale / sheetSize;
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

void SpriteSheets::BeginFrame()
{
    State& state = TheState();
    const bool isLarge = Screen::Width() > usualWidth;
    const bool isTime = ++state.frame % longEnough == 0;
    if (isLarge != state.isLarge || (isTime && IsMostlyUnused(state)))
    {
        const int frame = state.frame;
        Texture first = std::move(state.sheets[0].texture);    // reused, because creating a texture takes longer than filling it
        state = {.frame = frame, .isLarge = isLarge};
        state.sheets[0].texture = std::move(first);
        // The unused sprites usually belonged to menus that have been closed. Return the memory of these menus to the system, too.
        malloc_trim(0);
    }
}
