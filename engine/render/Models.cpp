#include "engine/render/Models.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/layout/Layout.h"

#include <pugixml.hpp>

namespace
{
template <class Data>
using Shelf = std::map<std::string, std::unique_ptr<Data>, std::less<>>;

Shelf<ModelData> models;
Shelf<SkeletonData> skeletons;
ResetOnRestart<std::set<std::string>> expected;

template <class Data>
Data* FindOn(Shelf<Data>& shelf, std::string_view name, std::string_view ending)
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

// Those that a layout names, and the layouts within it.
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
    ModelData* data = FindOn(models, model, ".model");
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
    for (int finer = 0; finer <= static_cast<int>(detail); ++finer)
    {
        shape.indices = std::vector<uint16_t>();    // takes no more memory than its own
        ReadBinary(in, shape.indices);
    }
    if (!shape.indices.empty())
        shape.vertices.resize(std::ranges::max(shape.indices) + 1u);
    return shape;
}

const SkeletonData* Models::FindSkeleton(std::string_view skeleton)
{
    return FindOn(skeletons, skeleton, ".clips");
}

void Models::Preload(std::string thing)
{
    expected->insert(std::move(thing));
}

bool Models::Prepare(std::string_view scene, void (*take)(const ModelData&))
{
    using namespace std::chrono;
    static std::string prepared;
    static std::vector<std::string> waiting;
    if (prepared != scene)
    {
        prepared = scene;
        std::set<std::string> layouts;
        Collect(prepared, layouts, waiting);
        for (const std::string& thing : *expected)
            Layout::Exists(thing) ? Collect(thing, layouts, waiting) : waiting.push_back(thing);
        expected->clear();
    }
    for (const auto start = steady_clock::now(); !waiting.empty() && steady_clock::now() - start < 8ms; waiting.pop_back())
        if (const ModelData* data = Find(waiting.back()))
            take(*data);
    return !waiting.empty();
}

void Models::Forget()
{
    models.clear();
    skeletons.clear();
}
