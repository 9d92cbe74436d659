#include "engine/render/Jpeg.h"

#include "engine/render/Image.h"

#include <jpeglib.h>
#include <fstream>

// On any error, such as a full disk, libjpeg exits the program. So it only compresses the image in memory here, and a stream writes the
// file. In memory, libjpeg fails only if the image is empty or has more than 65,500 pixels on a side.
bool WriteJpeg(const Image& image, const std::filesystem::path& file)
{
    if (image.pixels.empty())
        return false;

    jpeg_error_mgr errors{};
    jpeg_compress_struct job{};
    job.err = jpeg_std_error(&errors);
    jpeg_create_compress(&job);
    unsigned char* bytes = nullptr;
    unsigned long length = 0;
    jpeg_mem_dest(&job, &bytes, &length);
    job.image_width = static_cast<JDIMENSION>(image.size.x);
    job.image_height = static_cast<JDIMENSION>(image.size.y);
    job.input_components = 4;
    job.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&job);
    jpeg_start_compress(&job, TRUE);
    std::vector<glm::u8vec4> row(image.size.x);
    auto* scanline = reinterpret_cast<JSAMPROW>(row.data());
    for (int y = image.size.y - 1; y >= 0; --y)
    {
        std::copy_n(&image.At(0, y), image.size.x, row.begin());
        jpeg_write_scanlines(&job, &scanline, 1);
    }
    jpeg_finish_compress(&job);
    jpeg_destroy_compress(&job);

    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(bytes), static_cast<std::streamsize>(length));
    std::free(bytes);
    return static_cast<bool>(out.flush());
}
