#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Graphics.h"
#include "engine/render/ModelData.h"

// A world-space mesh that joins all models that don't move, so that a camera draws them in a single draw call.
// It holds only their vertices. StaticTriangles holds the indices of the models that a camera sees.
class StaticModels
{
public:
    // Where a model's vertices are in the mesh. Each Model keeps a Place, which must be passed to every call to Has.
    struct Place
    {
        uint32_t transformVersion = 0;        // Object::TransformVersion at the last call to Has; it changes when the model moves
        int frames = 0;                       // number of frames for which the model has stood still; counted until it is in the mesh
        uint32_t version = 0;                 // _version of the mesh that contains the model; 0 if the model isn't in the mesh
        size_t firstVertex = 0, count = 0;    // index of the model's first vertex in the mesh, and the number of its vertices
        Lod detail = Lod::All;                // the finest level of detail that can be drawn with these vertices
    };

    void Begin();    // call this for each camera, before the first call to Has; "frame" in this class means one such call

    // Returns true if the mesh contains the model. Adds the model as soon as it has stood still for some frames, and replaces it if the
    // mesh contains it in less detail than `wanted`. Only a few models are uploaded per frame, so it may take several frames until
    // a model is added or replaced.
    bool Has(const Object& object, const ModelData& data, Lod wanted, Place& place);

    const GpuBuffer& Vertices() const { return _vertices; }

private:
    void Upload(const Object& object, const ModelData& data, Lod detail, Place& place);
    bool Reserve(size_t count, Place& place);

    GpuBuffer _vertices;
    GpuBuffer _previous;                 // while the mesh is rebuilt: the old mesh, from which Has copies vertices; otherwise empty
    size_t _count = 0, _capacity = 0;    // number of vertices in the mesh, including those no longer used, and how many fit into it
    size_t _needed = 0;                  // number of vertices needed by the models in view; a rebuilt mesh is made large enough for them
    size_t _uploaded = 0;                // number of vertices uploaded in this frame
    bool _isFull = true;                 // the next call to Begin rebuilds the mesh
    uint32_t _version = 0;               // how many times the mesh has been rebuilt
};
