#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Graphics.h"
#include "engine/render/ModelData.h"

// Models that stand still are kept as one mesh in the world: however many different ones a camera sees, they take a single drawing call.
class StaticModels
{
public:
    // What a model remembers of its place in here.
    struct Place
    {
        uint32_t pose = 0;                    // of its object, when it was last asked for
        int frames = 0;                       // that it has stood like this
        uint32_t age = 0;                     // of the mesh
        size_t firstVertex = 0, count = 0;    // its own there
        Lod detail = Lod::All;                // the finest that they suffice for
    };

    void BeginFrame();

    // Whether it is in the mesh, in the wanted detail if it can be had already; not while it moves, or has only just come to rest.
    bool Has(const Object& object, const ModelData& data, Lod wanted, Place& place);

    const GpuBuffer& Vertices() const { return _corners; }

private:
    void Upload(const Object& object, const ModelData& data, Lod detail, Place& place);
    bool Take(size_t count, Place& place);

    GpuBuffer _corners, _before;    // the one before it began anew
    size_t _count = 0, _room = 0;
    size_t _seen = 0;       // of all there, and of what found no room, in this frame
    size_t _brought = 0;    // in this frame
    bool _isFull = true;
    uint32_t _age = 0;    // grows when the mesh begins anew
};
