#include "engine/render/Image.h"

#include <png.h>

void Image::Put(const Image& other, glm::ivec2 corner)
{
    const glm::ivec2 from = glm::max(-corner, 0), to = glm::min(size - corner, other.size);
    for (int y = from.y; y < to.y && from.x < to.x; ++y)
        std::copy_n(&other.At(from.x, y), to.x - from.x, &At(corner.x + from.x, corner.y + y));
}

bool Image::WritePng(const std::filesystem::path& file) const
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<uint32_t>(size.x);
    image.height = static_cast<uint32_t>(size.y);
    image.format = PNG_FORMAT_RGB;
    std::vector<glm::u8vec3> colours(pixels.begin(), pixels.end());
    const int rowsFromBelow = -size.x * 3;
    return png_image_write_to_file(&image, file.c_str(), false, colours.data(), rowsFromBelow, nullptr) != 0;
}
