#include "game/photos/PhotoAlbum.h"

#include "engine/app/App.h"
#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
#include "engine/device/Device.h"
#include "engine/render/Image.h"
#include "engine/render/Jpeg.h"
#include "game/core/MyDeviceTime.h"

namespace
{
namespace fs = std::filesystem;

PhotoAlbum::ESaveResult Write(const Image& picture, const fs::path& file)
{
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    const fs::path unfinished = file.parent_path() / ("." + file.filename().string() + ".part");
    if (WriteJpeg(picture, unfinished))
        fs::rename(unfinished, file, error);
    else
        error = std::make_error_code(std::errc::io_error);
    if (!error)
        return PhotoAlbum::ESaveResult::Success;

    MyDebug::LogWarning("> PhotoAlbum: can't write " + file.string() + ": " + error.message());
    fs::remove(unfinished, error);
    const size_t needed = picture.pixels.size() * 3;
    const fs::space_info space = fs::space(file.parent_path(), error);
    return !error && space.available < needed ? PhotoAlbum::ESaveResult::IsDiskFull : PhotoAlbum::ESaveResult::Failed;
}
}

PhotoAlbum::ESaveResult PhotoAlbum::SaveToAlbum(const Image& picture)
{
    const DateTime now = DateTime::FromTicks(MyDeviceTime::DateTimeNow());
    const std::string name =
        Format("{0}-{1:00}-{2:00} {3:00}.{4:00}.{5:00}", now.Year, now.Month, now.Day, now.Hour, now.Minute, now.Second);
    fs::path file = Device::Current().album / (name + ".jpg");
    std::error_code ignored;    // if the folder can't be read, the loop ends, and Write() returns Failed
    for (int number = 2; fs::exists(file, ignored); ++number)
        file.replace_filename(Format("{0} ({1}).jpg", name, number));
    return Write(picture, file);
}

PhotoAlbum::ESaveResult PhotoAlbum::SaveImageToTemp(const Image& picture, fs::path& written)
{
    written = App::Profile() / "Screenshot.jpg";
    return Write(picture, written);
}
