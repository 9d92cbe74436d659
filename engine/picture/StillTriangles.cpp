#include "engine/picture/StillTriangles.h"

bool StillTriangles::Bring()
{
    if (_parts == _brought)
        return false;

    std::vector<uint32_t> indices;
    for (const Part& part : _parts)
        for (const uint16_t corner : *part.corners)
            indices.push_back(part.first + corner);
    _indices.Write(indices, true);
    layout.ReadIndices(_indices);
    _count = indices.size();
    _brought = _parts;
    return true;
}

void StillTriangles::Draw() const
{
    if (_count > 0)
        layout.Draw(0, _count);
}
