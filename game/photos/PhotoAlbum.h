#pragma once

#include "engine/base/Enum.h"

struct Image;

// Where pictures go. A file is whole or not there: nobody finds half a picture.
class PhotoAlbum
{
public:
    NESTED_ENUM(ESaveResult, Success, Failed, IsDiskFull)

    static ESaveResult SaveToAlbum(const Image& picture);    // in the player's album, under a name of its own
    static ESaveResult SaveImageToTemp(const Image& picture,
                                       std::filesystem::path& written);    // for others to read; the next one takes its place
};
