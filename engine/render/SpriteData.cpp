#include "engine/render/SpriteData.h"

#include "engine/render/Graphics.h"

#include <zstd.h>

namespace
{
using Picture = std::vector<glm::u8vec4>;

// Returns the image, padded to `size` by repeating its edge pixels.
Picture WithMargin(const SpriteData& sprite, const Picture& pixels, glm::ivec2 size)
{
    Picture enlarged;
    enlarged.reserve(static_cast<size_t>(size.x) * size.y);
    for (int y = 0; y < size.y; ++y)
    {
        const glm::u8vec4* row = &pixels[static_cast<size_t>(std::clamp(y - SpriteData::Margin, 0, sprite.Height - 1)) * sprite.Width];
        enlarged.insert(enlarged.end(), SpriteData::Margin, row[0]);
        enlarged.insert(enlarged.end(), row, row + sprite.Width);
        enlarged.insert(enlarged.end(), size.x - SpriteData::Margin - sprite.Width, row[sprite.Width - 1]);
    }
    return enlarged;
}

// Returns the image scaled to two thirds of its width and height: each block of 3 × 3 pixels becomes 2 × 2 pixels.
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
    constexpr int compressionLevel = 19;
    const size_t size = pixels.size() * sizeof(pixels[0]);
    std::string packed(ZSTD_compressBound(size), '\0');
    packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), size, compressionLevel));
    return packed;
}

// The width and height of an image in the atlas are multiples of largeStep (8 pixels), so that they can be halved for each mipmap level.
// The small image is the sprite scaled down to two thirds. Before that, the sprite is padded to multiples of smallStep (12 pixels), which
// then become multiples of 8 pixels.
constexpr int largeStep = 1 << (Texture::MipLevels - 1), smallStep = largeStep / 2 * 3;

// Returns the sprite's size with its margin, rounded up to a multiple of `step`.
glm::ivec2 SizeInSteps(const SpriteData& sprite, int step)
{
    return (glm::ivec2(sprite.Width, sprite.Height) + 2 * SpriteData::Margin + step - 1) / step * step;
}
}

glm::ivec2 SpriteData::SizeInAtlas(bool isLarge) const
{
    return isLarge ? SizeInSteps(*this, largeStep) : SizeInSteps(*this, smallStep) / 3 * 2;
}

void SpriteData::SetPixels(const Picture& pixels)
{
    const glm::ivec2 size = SizeInSteps(*this, smallStep);
    Packed = Pack(Shrunk(WithMargin(*this, pixels, size), size.x));
    SmallSize = static_cast<uint32_t>(Packed.size());
    Packed += Pack(WithMargin(*this, pixels, SizeInAtlas(true)));
    PackedSize = static_cast<uint32_t>(Packed.size());
}

std::vector<glm::u8vec4> SpriteData::Pixels(bool isLarge) const
{
    const glm::ivec2 size = SizeInAtlas(isLarge);
    const std::string_view packed = isLarge ? std::string_view(Packed).substr(SmallSize) : std::string_view(Packed).substr(0, SmallSize);
    std::vector<glm::u8vec4> pixels(static_cast<size_t>(size.x) * size.y);
    ZSTD_decompress(pixels.data(), pixels.size() * sizeof(pixels[0]), packed.data(), packed.size());
    return pixels;
}
