#pragma once

#include "engine/render/ModelData.h"

// The vertices and triangles of a model at one level of detail.
struct ModelShape
{
    std::vector<VertexData> vertices;
    std::vector<uint16_t> indices;    // three for each triangle
};

// Loads models and skeletons by name, and caches them. Pointers to them remain valid until Forget is called.
class Models
{
public:
    // Find returns a model such as "Cat", FindSkeleton a skeleton such as "TwoLegs". If the name is unknown, both log an error and return
    // nullptr.
    static const ModelData* Find(std::string_view model);
    static const SkeletonData* FindSkeleton(std::string_view skeleton);

    // Reads the vertices and triangles of a model that Find has returned. They aren't cached, because they are rarely needed and reading
    // them takes only 0.05 ms.
    static ModelShape Read(const ModelData& data, Lod detail = Lod::All);

    static void Forget();    // empties the cache, for tests that replace models

    // Loads the models that a scene will show, and passes each to `take`, which can upload it to the GPU. Stops after 8 ms, so that the
    // game doesn't freeze. Returns true if there are more models to load: call Prepare again in the next frame.
    static bool Prepare(std::string_view scene, void (*take)(const ModelData& data));

    // Makes Prepare also load a model that the next scene will show, although it isn't in the scene's layout. Such models are loaded first.
    // `thing` can also be the name of a layout; all of its models are then loaded.
    static void Preload(std::string thing);
};
