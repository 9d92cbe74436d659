#include "engine/picture/StillModels.h"

#include "engine/picture/Models.h"

namespace
{
constexpr int restingFrames = 20;
constexpr size_t mostInFrame = 30'000;     // corners, so that no frame waits for them
constexpr size_t largestModel = 40'000;    // triangles
constexpr size_t firstRoom = 200'000, mostRoom = 1'000'000;
}

std::optional<uint32_t> StillModels::Find(const Object& object, const ModelData& data, Place& place)
{
    if (std::exchange(place.pose, object.PoseVersion()) != object.PoseVersion())
        place = {.pose = place.pose};
    if (place.age == _age && _age > 0)
        return place.corner;
    if (++place.frames < restingFrames || data.Indices.size() / 3 > largestModel || _brought > mostInFrame)
        return {};

    place.corner = Bring(object, data);
    place.age = _age;
    return place.corner;
}

// What is gone leaves a gap behind; when there is no room left, the mesh begins anew with what is seen then.
uint32_t StillModels::Bring(const Object& object, const ModelData& data)
{
    std::vector<VertexData> corners = Models::VerticesOf(data);
    if (_count + corners.size() > _room)
    {
        _room = std::clamp(_room * 2, firstRoom, mostRoom);
        _corners.Write(nullptr, _room * sizeof(VertexData), false);
        _count = 0;
        ++_age;
    }

    const glm::mat4x3& matrix = object.WorldMatrix();
    const glm::mat3 turn(matrix);
    for (VertexData& corner : corners)
    {
        corner.Position = matrix * Vector4(corner.Position, 1);
        corner.Normal = glm::normalize(turn * Vector3(corner.Normal));
    }
    _corners.WritePart(_count * sizeof(VertexData), corners.data(), corners.size() * sizeof(VertexData));
    _brought += corners.size();
    const auto first = static_cast<uint32_t>(_count);
    _count += corners.size();
    return first;
}
