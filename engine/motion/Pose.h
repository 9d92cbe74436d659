#pragma once

#include "engine/render/ModelData.h"

// How a model's bones stand at a moment of its clips.
class Pose
{
public:
    struct Bone
    {
        Vector3 position{0};
        Quaternion rotation{1, 0, 0, 0};
        Vector3 scale{1};
    };

    explicit Pose(const ModelData& model);

    void Set(const ClipData& clip, float time);                 // seconds from its beginning
    void Mix(const ClipData& clip, float time, float share);    // so much of that one, and the rest as it is
    void Cover(const ClipData& clip, float time);               // only the bones that it moves

    // Over what the clips say, so much of it as `share`. Goals count from the model's origin.
    void Reach(int hand, Vector3 goal, float share);     // by the two bones above the hand, as far as they go
    void LookAt(int head, Vector3 goal, float share);    // as far as a neck turns

    // How fast the feet that are on the ground go back in a clip, in units a second. 0 for who has none, or leaves them where they are.
    static float FootSpeed(const ModelData& model, const ClipData& clip);

    int Find(std::string_view bone) const;    // -1 when the model has none of this name

    // From the model's origin: where a bone is, and what it does to the vertices that hang on it.
    const std::vector<glm::mat4x3>& BoneMatrices();
    const std::vector<glm::mat4x3>& Skin();

    // The same for what is worn on these bones: another model of the same skeleton, which grows with the wearer's build.
    std::vector<glm::mat4x3> SkinOf(const ModelData& worn);

private:
    Bone Wanted(size_t index, const TrackData* track, float step, bool isLooping) const;
    void TurnBone(int bone, Quaternion turn, float share);
    const std::vector<const TrackData*>& TracksOf(const ClipData& clip);

    const ModelData* _model;
    std::vector<Bone> _bones;
    std::vector<Vector3> _rest;    // from the model's origin
    std::vector<glm::mat4x3> _places, _skin;
    std::unordered_map<const ClipData*, std::vector<const TrackData*>> _tracks;    // by bone
};
