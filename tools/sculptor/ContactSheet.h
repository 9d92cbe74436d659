#pragma once

#include "engine/render/ModelData.h"

// An image with several views of models, lit as in the game but drawn without a GPU.
class ContactSheet
{
public:
    ContactSheet(int columns, int count, int size);    // `count` is the number of views; `size` is their width and height in pixels

    // Adds a view of a model. `turn` rotates the model, which faces the camera at 0, and `pitch` raises the camera, both in degrees.
    // `margin` leaves room around the model: at 1.25, the view covers an area that is a quarter wider and higher than at 1.
    void Add(const ModelData& model, float turn, float pitch, float margin = 1);

    void Write(const std::string& path) const;

private:
    int _columns, _size, _next = 0;
    int _width, _height;
    std::vector<uint8_t> _pixels;
};
