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

void AtlasData::Unpack(int rows, const std::function<void(std::span<const uint8_t>)>& take) const
{
    const std::unique_ptr<ZSTD_DStream, size_t (*)(ZSTD_DStream*)> stream(ZSTD_createDStream(), ZSTD_freeDStream);
    std::vector<uint8_t> pixels(static_cast<size_t>(Width) * rows * 4);
    ZSTD_inBuffer packed{Packed.data(), Packed.size(), 0};
    for (int row = 0; row < Height; row += rows)
    {
        ZSTD_outBuffer unpacked{pixels.data(), static_cast<size_t>(Width) * std::min(rows, Height - row) * 4, 0};
        size_t state = 0;
        while (unpacked.pos < unpacked.size && !ZSTD_isError(state))
            state = ZSTD_decompressStream(stream.get(), &unpacked, &packed);
        take({pixels.data(), unpacked.size});
    }
}
