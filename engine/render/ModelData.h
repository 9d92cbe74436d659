#pragma once

#include "engine/base/Binary.h"

// What the sculptor makes and the game draws. All in the game's axes and metres; a figure looks along +z and stands on y 0.

struct BoneData
{
    std::string Name;
    int Parent = -1;          // parents come before their children
    Vector3 Position{0};      // at rest, from the parent; bones rest unturned
    Vector3 Build{1};         // how much stouter than the skeleton's own: what is worn on it grows with it
    bool IsHidden = false;    // at rest; a clip shows what hangs on it by giving it a scale
    bool IsFoot = false;      // stands on the ground

    FIELDS(Name, Parent, Position, Build, IsHidden, IsFoot)
};

// A way to look, of length 1, in four bytes.
struct PackedDirection
{
    uint32_t packed = 0;    // ten bits for each axis

    PackedDirection() = default;

    PackedDirection(Vector3 way) : packed(glm::packSnorm3x10_1x2(Vector4(way, 0))) {}

    operator Vector3() const { return glm::unpackSnorm3x10_1x2(packed); }
};

struct VertexData
{
    Vector3 Position{0};
    PackedDirection Normal;
    std::array<uint8_t, 4> Colour{};    // red, green, blue as painted; the fourth is how much it glows by itself
    std::array<uint8_t, 2> Bones{};
    std::array<uint8_t, 2> Weights{};    // together 255
};

// A lamp in a model: it lights what stands near.
struct LightData
{
    Vector3 Position{0};
    Vector3 Colour{1};
    float Reach = 3;    // metres

    FIELDS(Position, Colour, Reach)
};

// How one bone moves in a clip: values at each step of the clip's rate, or a single one, or none for "as at rest".
struct TrackData
{
    std::string Bone;
    std::vector<Quaternion> Rotations;
    std::vector<Vector3> Positions;    // offsets from the place at rest
    std::vector<Vector3> Scales;

    FIELDS(Bone, Rotations, Positions, Scales)
};

struct ClipEvent
{
    float Time = 0;
    std::string Name;

    FIELDS(Time, Name)
};

struct ClipData
{
    std::string Name;
    float Length = 1;    // seconds
    float Rate = 30;     // steps a second
    bool IsLooping = false;
    std::vector<TrackData> Tracks;
    std::vector<ClipEvent> Events;
    std::string Face{};    // worn meanwhile: "Smile" for the clip "FaceSmile"

    FIELDS(Name, Length, Rate, IsLooping, Tracks, Events, Face)
};

// How many of a model's triangles are drawn.
enum class Lod
{
    All,
    Half,    // for what looks as tall as a finger
    Far,     // a fifth, for far or small ones
    Tiny     // a few, for what is hardly a finger's nail
};

// "models/Cat.model"
struct ModelData
{
    // Its shape is read when it is drawn, and not kept here: ask Models::Read.
    std::vector<VertexData> Vertices;     // fewer triangles need the first ones alone
    std::vector<uint16_t> Indices;        // triangles, clockwise seen from outside
    std::vector<uint16_t> HalfIndices;    // fewer of them for each Lod
    std::vector<uint16_t> FarIndices;
    std::vector<uint16_t> TinyIndices;

    std::string Skeleton;    // whose clips move it: "models/TwoLegs.clips"; empty for a thing that stands still
    std::vector<BoneData> Bones;
    Vector3 Minimum{0}, Maximum{0};    // of the vertices at rest
    std::vector<LightData> Lights;
    std::vector<ClipData> Clips;    // its own, before those of its skeleton

    FIELDS(Vertices, Indices, HalfIndices, FarIndices, TinyIndices, Skeleton, Bones, Minimum, Maximum, Lights, Clips)

    std::array<size_t, 4> Triangles{};    // how many each Lod has; counted when the game reads it
};

// "models/TwoLegs.clips"
struct SkeletonData
{
    std::vector<ClipData> Clips;

    FIELDS(Clips)
};
