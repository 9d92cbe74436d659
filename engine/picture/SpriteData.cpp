#include "engine/picture/SpriteData.h"

#include <zstd.h>

void SpriteData::SetPixels(const std::vector<glm::u8vec4>& pixels)
{
    constexpr int effort = 19;
    const size_t size = pixels.size() * sizeof(pixels[0]);
    Packed.resize(ZSTD_compressBound(size));
    Packed.resize(ZSTD_compress(Packed.data(), Packed.size(), pixels.data(), size, effort));
}

std::vector<glm::u8vec4> SpriteData::Pixels() const
{
    std::vector<glm::u8vec4> pixels(static_cast<size_t>(Width) * Height);
    ZSTD_decompress(pixels.data(), pixels.size() * sizeof(pixels[0]), Packed.data(), Packed.size());
    return pixels;
}
