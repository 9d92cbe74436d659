#include "engine/render/Models.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/layout/Layout.h"

#include <pugixml.hpp>

namespace
{
// Maps names to data, or to nullptr if the file couldn't be read.
template <class Data>
using Cache = std::map<std::string, std::unique_ptr<Data>, std::less<>>;

Cache<ModelData> models;
Cache<SkeletonData> skeletons;
ResetOnRestart<std::set<std::string>> preloads;    // names of models and layouts that Prepare loads in addition to those of the scene

template <class Data>
Data* FindOrLoad(Cache<Data>& cache, std::string_view name, std::string_view extension)
{
    if (const auto known = cache.find(name); known != cache.end())
        return known->second.get();

    const std::string file = "models/" + std::string(name) + std::string(extension);
    const std::optional<std::string> bytes = Content::Read(file);
    auto data = std::make_unique<Data>();
    std::string_view in = bytes ? std::string_view(*bytes) : std::string_view();
    if (!bytes || !ReadBinary(in, *data))
    {
        MyDebug::LogError("> Models: " + file + (bytes ? " is damaged" : " doesn't exist"));
        data = nullptr;
    }
    return cache.emplace(name, std::move(data)).first->second.get();
}

// Adds the names of all models in a layout, including its nested layouts, to `found`. Skips layouts that are already in `layouts`.
void Collect(const std::string& layout, std::set<std::string>& layouts, std::vector<std::string>& found)
{
    const std::optional<std::string> text = layouts.insert(layout).second ? Content::Read("layouts/" + layout + ".xml") : std::nullopt;
    pugi::xml_document document;
    if (!text || !document.load_string(text->c_str()))
        return;
    for (const pugi::xpath_node element : document.select_nodes("//*"))
    {
        if (const std::string model = element.node().attribute("model").value(); !model.empty())
            found.push_back(model);
        Collect(element.node().name(), layouts, found);
    }
}
}

const ModelData* Models::Find(std::string_view model)
{
    ModelData* data = FindOrLoad(models, model, ".model");
    if (!data || data->Vertices.empty())
        return data;

    data->Vertices = std::vector<VertexData>();
    size_t detail = 0;
    for (std::vector<uint16_t>* indices : {&data->Indices, &data->HalfIndices, &data->FarIndices, &data->TinyIndices})
        data->Triangles[detail++] = std::exchange(*indices, {}).size() / 3;
    return data;
}

ModelShape Models::Read(const ModelData& data, Lod detail)
{
    const auto model = std::ranges::find(models, &data, [](const auto& known) { return known.second.get(); });
    const std::string bytes = Content::Read("models/" + model->first + ".model").value_or("");
    std::string_view in = bytes;
    ModelShape shape;
    ReadBinary(in, shape.vertices);
    for (int level = 0; level <= static_cast<int>(detail); ++level)    // the finer levels come first in the file, so read past them
    {
        shape.indices = std::vector<uint16_t>();    // a new vector, so that a short list doesn't keep the memory of a longer one
        ReadBinary(in, shape.indices);
    }
    if (!shape.indices.empty())
        shape.vertices.resize(std::ranges::max(shape.indices) + 1u);
    return shape;
}

const SkeletonData* Models::FindSkeleton(std::string_view skeleton)
{
    return FindOrLoad(skeletons, skeleton, ".clips");
}

void Models::Preload(std::string thing)
{
    preloads->insert(std::move(thing));
}

bool Models::Prepare(std::string_view scene, void (*take)(const ModelData&))
{
    using namespace std::chrono;
    static std::string prepared;                // the scene whose models are being loaded; empty if none
    static std::vector<std::string> waiting;    // models to load; the last is loaded first
    if (prepared != scene)
    {
        prepared = scene;
        std::set<std::string> layouts;
        Collect(prepared, layouts, waiting);
        for (const std::string& thing : *preloads)
            Layout::Exists(thing) ? Collect(thing, layouts, waiting) : waiting.push_back(thing);
        preloads->clear();
    }
    for (const auto start = steady_clock::now(); !waiting.empty() && steady_clock::now() - start < 8ms; waiting.pop_back())
        if (const ModelData* data = Find(waiting.back()))
            take(*data);
    if (waiting.empty())
        prepared.clear();    // start over if the scene is loaded again, because its models may have been removed from the GPU by then
    return !waiting.empty();
}

void Models::Forget()
{
    models.clear();
    skeletons.clear();
}
