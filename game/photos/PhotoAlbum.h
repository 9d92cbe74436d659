#pragma once

#include "engine/base/Enum.h"

struct Image;

// Saves photos to files. A file is either complete or missing, never half written.
class PhotoAlbum
{
public:
    NESTED_ENUM(ESaveResult, Success, Failed, IsDiskFull)

    // Saves a picture to the player's album, under a file name that isn't used yet.
    static ESaveResult SaveToAlbum(const Image& picture);

    // Saves a picture to a temporary file, for sharing. `written` receives the file's path. The next call overwrites the file.
    static ESaveResult SaveImageToTemp(const Image& picture, std::filesystem::path& written);
};
