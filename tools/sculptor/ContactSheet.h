#pragma once

#include "engine/render/ModelData.h"

// What the workshop sees: models side by side, lit as in the game, drawn without any graphics processor.
class ContactSheet
{
public:
    ContactSheet(int columns, int count, int size);    // pixels of each picture's side

    // Seen from the front, turned by so many degrees and from so many degrees above, with so much more room around it.
    void Add(const ModelData& model, float turn, float pitch, float room = 1);

    void Write(const std::string& path) const;

private:
    int _columns, _size, _next = 0;
    int _width, _height;
    std::vector<uint8_t> _pixels;
};
