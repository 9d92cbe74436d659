#include "engine/render/StaticModels.h"

#include "engine/render/Models.h"

namespace
{
constexpr int restingFrames = 20;           // a model must stand still for this many frames before it is added to the mesh
constexpr size_t mostInFrame = 15'000;      // vertices; once this many are uploaded, other models wait for the next frame, to avoid a hitch
constexpr size_t largestModel = 40'000;     // triangles; larger models are never added to the mesh
constexpr size_t spareVertices = 40'000;    // vertices; room for models that come into view later
}

// A model that moves or disappears leaves unused vertices in the mesh. When the mesh is full, it is rebuilt without them, and with only the
// models in view.
void StaticModels::Begin()
{
    const size_t needed = std::exchange(_needed, 0);
    _uploaded = 0;
    _previous = {};
    if (!std::exchange(_isFull, false))
        return;
    _previous = std::exchange(_vertices, {});
    _capacity = needed + needed / 4 + spareVertices;
    _vertices.Write(nullptr, _capacity * sizeof(VertexData), false);
    _count = 0;
    ++_version;
}

bool StaticModels::Has(const Object& object, const ModelData& data, Lod wanted, Place& place)
{
    if (std::exchange(place.transformVersion, object.TransformVersion()) != object.TransformVersion())
        place = {.transformVersion = place.transformVersion};
    if (place.version > 0 && place.version + 1 == _version && _previous.Name())
    {
        const size_t previous = place.firstVertex;
        if (Reserve(place.count, place))
            _vertices.Copy(_previous, previous * sizeof(VertexData), place.firstVertex * sizeof(VertexData),
                           place.count * sizeof(VertexData));
    }

    const bool isEnough = place.version == _version && place.detail <= wanted;
    if (!isEnough && ++place.frames >= restingFrames && data.Triangles[0] <= largestModel && _uploaded <= mostInFrame && !_isFull)
        Upload(object, data, wanted, place);
    if (place.version != _version)
        return false;
    _needed += place.count;
    return true;
}

void StaticModels::Upload(const Object& object, const ModelData& data, Lod detail, Place& place)
{
    std::vector<VertexData> vertices = Models::Read(data, detail).vertices;
    if (!Reserve(vertices.size(), place))
        return;

    const glm::mat4x3& matrix = object.WorldMatrix();
    const glm::mat3 rotation(matrix);
    for (VertexData& vertex : vertices)
    {
        vertex.Position = matrix * Vector4(vertex.Position, 1);
        vertex.Normal = glm::normalize(rotation * Vector3(vertex.Normal));
    }
    _vertices.WritePart(place.firstVertex * sizeof(VertexData), vertices.data(), vertices.size() * sizeof(VertexData));
    _uploaded += vertices.size();
    place.detail = detail;
}

// Reserves room for `count` vertices. Returns false if the mesh is full. It is then rebuilt in the next frame rather than at once, because
// the models already found by `Has` in this frame must keep their places.
bool StaticModels::Reserve(size_t count, Place& place)
{
    if (_count + count > _capacity)
    {
        _isFull = true;
        _needed += count;
        return false;
    }
    place.firstVertex = std::exchange(_count, _count + count);
    place.count = count;
    place.version = _version;
    return true;
}
