#include "engine/render/SpriteData.h"

#include "engine/render/Graphics.h"

#include <zstd.h>

namespace
{
using Picture = std::vector<glm::u8vec4>;

Picture WithMargin(const SpriteData& sprite, const Picture& pixels, glm::ivec2 room)
{
    Picture wide;
    wide.reserve(static_cast<size_t>(room.x) * room.y);
    for (int y = 0; y < room.y; ++y)
    {
        const glm::u8vec4* row = &pixels[static_cast<size_t>(std::clamp(y - SpriteData::Margin, 0, sprite.Height - 1)) * sprite.Width];
        wide.insert(wide.end(), SpriteData::Margin, row[0]);
        wide.insert(wide.end(), row, row + sprite.Width);
        wide.insert(wide.end(), room.x - SpriteData::Margin - sprite.Width, row[sprite.Width - 1]);
    }
    return wide;
}

// Two pixels for each three, across and down.
Picture Shrunk(const Picture& pixels, int width)
{
    const int height = static_cast<int>(pixels.size()) / width;
    Picture shrunk;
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

std::string Pack(const Picture& pixels)
{
    constexpr int effort = 19;
    const size_t size = pixels.size() * sizeof(pixels[0]);
    std::string packed(ZSTD_compressBound(size), '\0');
    packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), size, effort));
    return packed;
}

constexpr int step = 1 << (Texture::MipLevels - 1), stepOfThree = step / 2 * 3;

// With its margin and some more, so that the smallest of its copies on a sheet has whole pixels.
glm::ivec2 RoomInSteps(const SpriteData& sprite, int step)
{
    return (glm::ivec2(sprite.Width, sprite.Height) + 2 * SpriteData::Margin + step - 1) / step * step;
}
}

glm::ivec2 SpriteData::SizeInAtlas(bool isLarge) const
{
    return isLarge ? RoomInSteps(*this, step) : RoomInSteps(*this, stepOfThree) / 3 * 2;
}

void SpriteData::SetPixels(const Picture& pixels)
{
    const glm::ivec2 roomOfThree = RoomInSteps(*this, stepOfThree);
    Packed = Pack(Shrunk(WithMargin(*this, pixels, roomOfThree), roomOfThree.x));
    SmallSize = static_cast<uint32_t>(Packed.size());
    Packed += Pack(WithMargin(*this, pixels, SizeInAtlas(true)));
    PackedSize = static_cast<uint32_t>(Packed.size());
}

std::vector<glm::u8vec4> SpriteData::Pixels(bool isLarge) const
{
    const glm::ivec2 room = SizeInAtlas(isLarge);
    const std::string_view packed = isLarge ? std::string_view(Packed).substr(SmallSize) : std::string_view(Packed).substr(0, SmallSize);
    std::vector<glm::u8vec4> pixels(static_cast<size_t>(room.x) * room.y);
    ZSTD_decompress(pixels.data(), pixels.size() * sizeof(pixels[0]), packed.data(), packed.size());
    return pixels;
}
