#include "engine/render/StaticModels.h"

#include "engine/render/Models.h"

namespace
{
constexpr int restingFrames = 20;
constexpr size_t mostInFrame = 15'000;     // corners, so that no frame waits for them
constexpr size_t largestModel = 40'000;    // triangles
constexpr size_t spareRoom = 40'000;       // corners
}

// What is gone leaves a gap behind. When there is no room left, the mesh begins anew with what is seen then.
void StaticModels::BeginFrame()
{
    const size_t seen = std::exchange(_seen, 0);
    _brought = 0;
    _before = {};
    if (!std::exchange(_isFull, false))
        return;
    _before = std::exchange(_corners, {});
    _room = seen + seen / 4 + spareRoom;
    _corners.Write(nullptr, _room * sizeof(VertexData), false);
    _count = 0;
    ++_age;
}

bool StaticModels::Has(const Object& object, const ModelData& data, Lod wanted, Place& place)
{
    if (std::exchange(place.pose, object.TransformVersion()) != object.TransformVersion())
        place = {.pose = place.pose};
    if (place.age > 0 && place.age + 1 == _age && _before.Name())
    {
        const size_t firstVertex = place.firstVertex;
        if (Take(place.count, place))
            _corners.Copy(_before, corner * sizeof(VertexData), place.firstVertex * sizeof(VertexData), place.count * sizeof(VertexData));
    }

    const bool isEnough = place.age == _age && place.detail <= wanted;
    if (!isEnough && ++place.frames >= restingFrames && data.Triangles[0] <= largestModel && _brought <= mostInFrame && !_isFull)
        Upload(object, data, wanted, place);
    if (place.age != _age)
        return false;
    _seen += place.count;
    return true;
}

void StaticModels::Upload(const Object& object, const ModelData& data, Lod detail, Place& place)
{
    std::vector<VertexData> corners = Models::Read(data, detail).vertices;
    if (!Take(corners.size(), place))
        return;

    const glm::mat4x3& matrix = object.WorldMatrix();
    const glm::mat3 turn(matrix);
    for (VertexData& corner : corners)
    {
        corner.Position = matrix * Vector4(corner.Position, 1);
        corner.Normal = glm::normalize(turn * Vector3(corner.Normal));
    }
    _corners.WritePart(place.firstVertex * sizeof(VertexData), corners.data(), corners.size() * sizeof(VertexData));
    _brought += corners.size();
    place.detail = detail;
}

// Room for so many corners; not before the next frame when there is none, as what was found in this one stays where it is.
bool StaticModels::Take(size_t count, Place& place)
{
    if (_count + count > _room)
    {
        _isFull = true;
        _seen += count;
        return false;
    }
    place.firstVertex = std::exchange(_count, _count + count);
    place.count = count;
    place.age = _age;
    return true;
}
