#include "engine/picture/Models.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

namespace
{
template <class Data>
using Shelf = std::map<std::string, std::unique_ptr<Data>, std::less<>>;

Shelf<ModelData> models;
Shelf<SkeletonData> skeletons;

template <class Data>
const Data* FindOn(Shelf<Data>& shelf, std::string_view name, std::string_view ending)
{
    if (const auto known = shelf.find(name); known != shelf.end())
        return known->second.get();

    const std::string file = "models/" + std::string(name) + std::string(ending);
    const std::optional<std::string> bytes = Content::Read(file);
    auto data = std::make_unique<Data>();
    std::string_view in = bytes ? std::string_view(*bytes) : std::string_view();
    if (!bytes || !ReadBinary(in, *data))
    {
        MyDebug::LogError("> Models: there is no readable " + file);
        data = nullptr;
    }
    return shelf.emplace(name, std::move(data)).first->second.get();
}
}

const ModelData* Models::Find(std::string_view model)
{
    return FindOn(models, model, ".model");
}

const SkeletonData* Models::FindSkeleton(std::string_view skeleton)
{
    return FindOn(skeletons, skeleton, ".clips");
}

void Models::Forget()
{
    models.clear();
    skeletons.clear();
}
