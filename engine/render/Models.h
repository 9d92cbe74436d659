#pragma once

#include "engine/render/ModelData.h"

// What is drawn of a model.
struct ModelShape
{
    std::vector<VertexData> vertices;
    std::vector<uint16_t> indices;
};

// Models and the clips of skeletons by name, each read once. Pointers stay good until Forget.
class Models
{
public:
    static const ModelData* Find(std::string_view model);                    // "Cat"; nothing, and a line in the log, when there is none
    static ModelShape Read(const ModelData& data, Lod detail = Lod::All);    // anew, in 0.05 ms: few ask, and seldom
    static const SkeletonData* FindSkeleton(std::string_view skeleton);      // "TwoLegs"
    static void Forget();

    // Reads a few of those that a scene will show, and hands them over; false when all are there.
    static bool Prepare(std::string_view scene, void (*take)(const ModelData& data));
    static void Preload(std::string thing);    // a model or a layout that the next scene will show, though its own layout doesn't tell
};
