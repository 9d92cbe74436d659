#pragma once

#include "engine/picture/ModelData.h"

// Models and the clips of skeletons by name, each read once. Pointers stay good until Forget.
class Models
{
public:
    static const ModelData* Find(std::string_view model);                  // "Cat"; nothing, and a line in the log, when there is none
    static const SkeletonData* FindSkeleton(std::string_view skeleton);    // "TwoLegs"
    static bool Prepare(std::string_view scene);                           // reads a few of those it will show; false when all are there
    static void Forget();
};
