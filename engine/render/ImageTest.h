#pragma once

#include "engine/render/Image.h"

// Returns the number of pixels that differ between the images by more than `tolerance`, on a scale from 0 to 255. Two images of the same
// scene can differ by 1, because colours are rounded.
inline int CountDifferentPixels(const Image& one, const Image& other, float tolerance = 8)
{
    int different = 0;
    for (size_t pixel = 0; pixel < one.pixels.size(); ++pixel)
        different += glm::distance(Vector3(one.pixels[pixel]), Vector3(other.pixels[pixel])) > tolerance;
    return different;
}
