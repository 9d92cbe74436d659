#pragma once

#include "engine/objects/Object.h"
#include "engine/picture/Graphics.h"
#include "engine/picture/ModelData.h"

// Models that stand still are kept as one mesh in the world: however many different ones a camera sees, they take a single drawing call.
class StillModels
{
public:
    // What a model remembers of its place in here.
    struct Place
    {
        uint32_t pose = 0;      // of its object, when it was last asked for
        int frames = 0;         // that it has stood like this
        uint32_t age = 0;       // of the mesh
        uint32_t corner = 0;    // its first one there
    };

    void BeginFrame() { _brought = 0; }

    // Its first corner in the mesh; nothing while it moves, or has only just come to rest.
    std::optional<uint32_t> Find(const Object& object, const ModelData& data, Place& place);

    const VertexBuffer& Corners() const { return _corners; }

private:
    uint32_t Bring(const Object& object, const ModelData& data);

    VertexBuffer _corners;
    size_t _count = 0, _room = 0;
    size_t _brought = 0;    // in this frame
    uint32_t _age = 0;      // grows when the mesh begins anew
};
