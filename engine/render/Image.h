#pragma once

#include "engine/Std.h"

// An image in memory. Each pixel has red, green, blue and alpha. The bottom row comes first.
struct Image
{
    glm::ivec2 size{0};
    std::vector<glm::u8vec4> pixels;

    Image() = default;

    explicit Image(glm::ivec2 size) : size(size), pixels(static_cast<size_t>(size.x) * size.y) {}

    glm::u8vec4& At(int x, int y) { return pixels[static_cast<size_t>(y) * size.x + x]; }

    const glm::u8vec4& At(int x, int y) const { return pixels[static_cast<size_t>(y) * size.x + x]; }

    // Copies another image into this one, cropping what doesn't fit. `corner` is where the lower left corner of the other image goes.
    void Put(const Image& other, glm::ivec2 corner);

    bool WritePng(const std::filesystem::path& file) const;    // writes the image without alpha; returns false if that fails
};
