#pragma once

#include "engine/Std.h"

struct Image;

bool WriteJpeg(const Image& image, const std::filesystem::path& file);    // a fifth as large as a PNG, for photos
