#include "engine/picture/AtlasTextures.h"

#include "engine/input/Screen.h"

namespace
{
constexpr int usualWidth = 1080;    // pixels; sprites are drawn for screens half as wide again

// Two pixels for each three, across and down.
std::vector<glm::u8vec4> Shrunk(std::span<const uint8_t> pixels, int width)
{
    const auto* from = reinterpret_cast<const glm::u8vec4*>(pixels.data());
    const int height = static_cast<int>(pixels.size()) / 4 / width;
    std::vector<glm::u8vec4> shrunk;
    shrunk.reserve(static_cast<size_t>(width) * height * 4 / 9);
    for (int y = 0; y < height / 3 * 2; ++y)
    {
        const glm::u8vec4* middle = from + static_cast<size_t>(y / 2 * 3 + 1) * width;
        const glm::u8vec4* outer = y % 2 == 0 ? middle - width : middle + width;
        for (int x = 1; x < width; x += 3)
            for (const int beside : {x - 1, x + 1})
                shrunk.emplace_back((glm::uvec4(outer[beside]) * 4u + glm::uvec4(outer[x]) * 2u + glm::uvec4(middle[beside]) * 2u +
                                     glm::uvec4(middle[x]) + 4u) /
                                    9u);
    }
    return shrunk;
}

Texture Bring(const AtlasData& data)
{
    constexpr int rows = 60;
    const bool isWhole = Screen::Width() > usualWidth;
    const glm::ivec2 size = isWhole ? glm::ivec2(data.Width, data.Height) : glm::ivec2(data.Width, data.Height) / 3 * 2;
    Texture texture(size, Texture::Format::Colours, Texture::Smooth | Texture::HasLevels);
    int top = 0;
    data.Unpack(rows,
                [&](std::span<const uint8_t> pixels)
                {
                    const std::vector<glm::u8vec4> shrunk = isWhole ? std::vector<glm::u8vec4>() : Shrunk(pixels, data.Width);
                    const int height = static_cast<int>(isWhole ? pixels.size() / 4 : shrunk.size()) / size.x;
                    texture.Write({0, top}, {size.x, height}, isWhole ? static_cast<const void*>(pixels.data()) : shrunk.data());
                    top += height;
                });
    texture.MakeLevels();
    return texture;
}
}

const Texture& AtlasTextures::Get(int atlas)
{
    static auto* textures = new std::vector<Texture>(Atlases::Count());    // the machine goes before it does
    Texture& texture = (*textures)[atlas];
    if (!texture.Name())
        texture = Bring(Atlases::Get(atlas));
    return texture;
}
