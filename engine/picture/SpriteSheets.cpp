#include "engine/picture/SpriteSheets.h"

#include "engine/input/Screen.h"
#include "engine/picture/Sprites.h"

namespace
{
constexpr int usualWidth = 1080;    // pixels; sprites are drawn for screens half as wide again
constexpr int margin = 6;           // each sprite's edge goes on that far, so that its neighbours never shine through
constexpr int longEnough = 600;     // frames

struct Row
{
    int top, height, filled;
};

struct Sheet
{
    int height = SpriteSheets::Size;
    Texture texture;
    std::vector<Row> rows;
    std::vector<std::pair<const SpriteData*, glm::ivec2>> waiting;    // to be brought to their places
};

struct State
{
    std::vector<Sheet> sheets = std::vector<Sheet>(1);
    std::unordered_map<const SpriteData*, SpriteSheets::Place> places;
    int frame = 0;
    bool isWhole = false;    // nothing was shrunk
};

State& TheState()
{
    static auto* state = new State;    // the machine goes before it does
    return *state;
}

// With its margin, so that its smallest copy on the sheet has whole pixels
glm::ivec2 RoomFor(const SpriteData& sprite)
{
    constexpr int smallest = 1 << (Texture::Levels - 1);
    const int step = TheState().isWhole ? smallest : smallest / 2 * 3;
    return (glm::ivec2(sprite.Width, sprite.Height) + 2 * margin + step - 1) / step * step;
}

glm::ivec2 OnSheet(glm::ivec2 size)
{
    return TheState().isWhole ? size : size / 3 * 2;
}

std::optional<glm::ivec2> FindRoom(Sheet& sheet, glm::ivec2 size)
{
    const auto fitting =
        std::ranges::find_if(sheet.rows, [&](const Row& row)
                             { return row.height >= size.y && row.height * 3 <= size.y * 4 && row.filled + size.x <= SpriteSheets::Size; });
    if (fitting != sheet.rows.end())
        return glm::ivec2(std::exchange(fitting->filled, fitting->filled + size.x), fitting->top);

    const int top = sheet.rows.empty() ? 0 : sheet.rows.back().top + sheet.rows.back().height;
    if (top + size.y > sheet.height)
        return {};
    sheet.rows.push_back({top, size.y, size.x});
    return glm::ivec2(0, top);
}

std::vector<glm::u8vec4> WithMargin(const SpriteData& sprite)
{
    const std::vector<glm::u8vec4> pixels = Sprites::PixelsOf(sprite);
    const glm::ivec2 room = RoomFor(sprite);
    std::vector<glm::u8vec4> wide;
    wide.reserve(static_cast<size_t>(room.x) * room.y);
    for (int y = 0; y < room.y; ++y)
    {
        const glm::u8vec4* row = &pixels[static_cast<size_t>(std::clamp(y - margin, 0, sprite.Height - 1)) * sprite.Width];
        wide.insert(wide.end(), margin, row[0]);
        wide.insert(wide.end(), row, row + sprite.Width);
        wide.insert(wide.end(), room.x - margin - sprite.Width, row[sprite.Width - 1]);
    }
    return wide;
}

// Two pixels for each three, across and down.
std::vector<glm::u8vec4> Shrunk(const std::vector<glm::u8vec4>& pixels, int width)
{
    const int height = static_cast<int>(pixels.size()) / width;
    std::vector<glm::u8vec4> shrunk;
    shrunk.reserve(pixels.size() * 4 / 9);
    for (int y = 0; y < height / 3 * 2; ++y)
    {
        const glm::u8vec4* middle = pixels.data() + static_cast<size_t>(y / 2 * 3 + 1) * width;
        const glm::u8vec4* outer = y % 2 == 0 ? middle - width : middle + width;
        for (int x = 1; x < width; x += 3)
            for (const int beside : {x - 1, x + 1})
                shrunk.emplace_back((glm::uvec4(outer[beside]) * 4u + glm::uvec4(outer[x]) * 2u + glm::uvec4(middle[beside]) * 2u +
                                     glm::uvec4(middle[x]) + 4u) /
                                    9u);
    }
    return shrunk;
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

// What has been seen lately would fill half of the sheets.
bool IsMostlyUnseen(const State& state)
{
    float seen = 0;    // sheets
    for (const auto& [sprite, place] : state.places)
        if (state.frame - place.seen < longEnough)
            seen += (place.high.x - place.low.x) * (place.high.y - place.low.y) * static_cast<float>(state.sheets[place.sheet].height) /
                    SpriteSheets::Size;
    return seen * 2 < static_cast<float>(state.sheets.size() - 1);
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

    const glm::ivec2 room = OnSheet(RoomFor(sprite));
    std::optional<glm::ivec2> corner = FindRoom(state.sheets[0], room);
    while (!corner)
    {
        if (++place.sheet == static_cast<int>(state.sheets.size()))
            state.sheets.push_back({.height = room.y > Size / 2 ? Size : Size / 2});    // one whole sheet takes nearly all that is seen
        corner = FindRoom(state.sheets[place.sheet], room);
    }
    Sheet& sheet = state.sheets[place.sheet];
    sheet.waiting.emplace_back(&sprite, *corner);

    const float scale = state.isWhole ? 1 : 2 / 3.0f;
    const Vector2 size(Size, sheet.height);
    place.low = (Vector2(*corner) + margin * scale) / size;
    place.high = place.low + Vector2(sprite.Width, sprite.Height) * scale / size;
    return place;
}

const Texture& SpriteSheets::Get(int index)
{
    Sheet& sheet = TheState().sheets[index];
    if (!sheet.texture.Name())
        sheet.texture = Texture({Size, sheet.height}, Texture::Format::Colours, Texture::Smooth | Texture::HasLevels);
    for (const auto& [sprite, corner] : std::exchange(sheet.waiting, {}))
    {
        const glm::ivec2 room = RoomFor(*sprite), size = OnSheet(room);
        std::vector<glm::u8vec4> pixels = WithMargin(*sprite);
        if (!TheState().isWhole)
            pixels = Shrunk(pixels, room.x);
        sheet.texture.Write(corner, size, pixels.data());
        for (int level = 1; level < Texture::Levels; ++level)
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
    const bool isWhole = Screen::Width() > usualWidth;
    const bool isTime = ++state.frame % longEnough == 0;
    if (isWhole != state.isWhole || (isTime && IsMostlyUnseen(state)))
    {
        const int frame = state.frame;
        state = {.frame = frame, .isWhole = isWhole};
    }
}
