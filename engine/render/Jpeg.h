#pragma once

#include "engine/Std.h"

struct Image;

// Writes the image without alpha, and returns false if that fails. Use this for photos: as JPEGs, they are a fifth of the size of PNGs.
bool WriteJpeg(const Image& image, const std::filesystem::path& file);
