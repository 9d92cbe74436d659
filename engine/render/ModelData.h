#pragma once

#include "engine/base/Binary.h"

// The format of model files, which tools/sculptor writes and the game reads. Lengths are in metres. Characters face +z and stand at y = 0.

struct BoneData
{
    std::string Name;
    int Parent = -1;          // index of the parent bone, -1 for none; parents come before their children
    Vector3 Position{0};      // offset from the parent in the rest pose, in which no bone is rotated
    Vector3 Build{1};         // size of this body part relative to the skeleton's default; clothes and attached objects are scaled to fit
    bool IsHidden = false;    // whether the bone and everything attached to it are invisible until a clip scales the bone up
    bool IsFoot = false;      // whether the bone is a foot; the walking speed of a clip is calculated from the movement of the feet

    FIELDS(Name, Parent, Position, Build, IsHidden, IsFoot)
};

// A unit vector in four bytes.
struct PackedDirection
{
    uint32_t packed = 0;    // ten bits for each axis

    PackedDirection() = default;

    PackedDirection(Vector3 direction) : packed(glm::packSnorm3x10_1x2(Vector4(direction, 0))) {}

    operator Vector3() const { return glm::unpackSnorm3x10_1x2(packed); }
};

struct VertexData
{
    Vector3 Position{0};
    PackedDirection Normal;
    std::array<uint8_t, 4> Colour{};     // red, green and blue in sRGB; the fourth byte is how much light the vertex itself emits
    std::array<uint8_t, 2> Bones{};      // indices of the two bones that influence the vertex
    std::array<uint8_t, 2> Weights{};    // influence of each of these bones; the two weights add up to 255
};

// A light that is part of a model and shines on its surroundings.
struct LightData
{
    Vector3 Position{0};
    Vector3 Colour{1};
    float Reach = 3;    // how far the light reaches, in metres

    FIELDS(Position, Colour, Reach)
};

// The movement of one bone in a clip. Each list has one value per keyframe. A single value applies to the whole clip, and an empty list
// keeps the rest pose.
struct TrackData
{
    std::string Bone;
    std::vector<Quaternion> Rotations;
    std::vector<Vector3> Positions;    // offsets from the rest pose
    std::vector<Vector3> Scales;

    FIELDS(Bone, Rotations, Positions, Scales)
};

// A keyframe event: when the clip reaches this time, the Animator calls a function of its object.
struct ClipEvent
{
    float Time = 0;      // seconds from the beginning of the clip
    std::string Name;    // name of the function, see Object::Call

    FIELDS(Time, Name)
};

// An animation clip.
struct ClipData
{
    std::string Name;
    float Length = 1;    // seconds
    float Rate = 30;     // keyframes per second
    bool IsLooping = false;
    std::vector<TrackData> Tracks;
    std::vector<ClipEvent> Events;
    std::string Face{};    // facial expression during this clip: "Smile" means the clip "FaceSmile"; empty if this clip doesn't set one

    FIELDS(Name, Length, Rate, IsLooping, Tracks, Events, Face)
};

// A model's level of detail, from finest to coarsest. The smaller a model is on the screen, the coarser the level at which it is drawn.
enum class Lod
{
    All,     // all triangles
    Half,    // half of the triangles
    Far,     // a fifth of the triangles
    Tiny     // a fifteenth of the triangles
};

// A model, from a file such as "models/Cat.model".
struct ModelData
{
    // In the game, the vertices and all index lists are empty, to save memory. Models::Read reads them from the file when needed.
    std::vector<VertexData> Vertices;    // ordered so that coarser levels of detail use only the first ones
    std::vector<uint16_t> Indices;       // for Lod::All: three for each triangle, clockwise when seen from outside
    std::vector<uint16_t> HalfIndices;
    std::vector<uint16_t> FarIndices;
    std::vector<uint16_t> TinyIndices;

    std::string Skeleton;    // such as "TwoLegs", whose clips are in "models/TwoLegs.clips"; empty if the model has only its own clips
    std::vector<BoneData> Bones;
    Vector3 Minimum{0}, Maximum{0};    // the bounding box in the rest pose
    std::vector<LightData> Lights;
    std::vector<ClipData> Clips;    // clips for this model only; they override the skeleton's clips of the same name

    FIELDS(Vertices, Indices, HalfIndices, FarIndices, TinyIndices, Skeleton, Bones, Minimum, Maximum, Lights, Clips)

    std::array<size_t, 4> Triangles{};    // number of triangles at each level of detail; counted by Models::Find, not stored in the file
};

// The animation clips shared by all models with the same skeleton, from a file such as "models/TwoLegs.clips".
struct SkeletonData
{
    std::vector<ClipData> Clips;

    FIELDS(Clips)
};
