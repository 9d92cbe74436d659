#pragma once

#include "engine/Std.h"

// Pixels in memory: red, green, blue and alpha, the lowest row first.
struct Image
{
    glm::ivec2 size{0};
    std::vector<glm::u8vec4> pixels;

    Image() = default;

    explicit Image(glm::ivec2 size) : size(size), pixels(static_cast<size_t>(size.x) * size.y) {}

    glm::u8vec4& At(int x, int y) { return pixels[static_cast<size_t>(y) * size.x + x]; }

    const glm::u8vec4& At(int x, int y) const { return pixels[static_cast<size_t>(y) * size.x + x]; }

    void Put(const Image& other, glm::ivec2 corner);    // over this one; what juts out is cut

    bool WritePng(const std::filesystem::path& file) const;    // without alpha
};
