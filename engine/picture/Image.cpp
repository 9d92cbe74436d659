#include "engine/picture/Image.h"

#include <jpeglib.h>
#include <png.h>
#include <cstdio>
#include <fstream>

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

// In memory first, where nothing can fail but an empty picture
bool Image::WriteJpeg(const std::filesystem::path& file) const
{
    if (pixels.empty())
        return false;

    jpeg_error_mgr errors{};
    jpeg_compress_struct job{};
    job.err = jpeg_std_error(&errors);
    jpeg_create_compress(&job);
    unsigned char* bytes = nullptr;
    unsigned long length = 0;
    jpeg_mem_dest(&job, &bytes, &length);
    job.image_width = static_cast<JDIMENSION>(size.x);
    job.image_height = static_cast<JDIMENSION>(size.y);
    job.input_components = 4;
    job.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&job);
    jpeg_start_compress(&job, TRUE);
    std::vector<glm::u8vec4> row(size.x);
    auto* line = reinterpret_cast<JSAMPROW>(row.data());
    for (int y = size.y - 1; y >= 0; --y)
    {
        std::copy_n(&At(0, y), size.x, row.begin());
        jpeg_write_scanlines(&job, &line, 1);
    }
    jpeg_finish_compress(&job);
    jpeg_destroy_compress(&job);

    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(bytes), static_cast<std::streamsize>(length));
    std::free(bytes);
    return static_cast<bool>(out.flush());
}
