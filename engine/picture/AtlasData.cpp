#include "engine/picture/AtlasData.h"

#include <zstd.h>

void AtlasData::SetPixels(const std::vector<uint8_t>& pixels)
{
    constexpr int effort = 12;
    Packed.resize(ZSTD_compressBound(pixels.size()));
    Packed.resize(ZSTD_compress(Packed.data(), Packed.size(), pixels.data(), pixels.size(), effort));
}

std::vector<uint8_t> AtlasData::Pixels() const
{
    std::vector<uint8_t> pixels(static_cast<size_t>(Width) * Height * 4);
    ZSTD_decompress(pixels.data(), pixels.size(), Packed.data(), Packed.size());
    return pixels;
}
