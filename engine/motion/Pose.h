#pragma once

#include "engine/render/ModelData.h"

// The transforms of a model's bones at one moment in its animation. The model and the clips must outlive the pose.
class Pose
{
public:
    struct Bone
    {
        Vector3 position{0};
        Quaternion rotation{1, 0, 0, 0};
        Vector3 scale{1};
    };

    explicit Pose(const ModelData& model);    // starts in the rest pose

    // Apply a clip, at `time` seconds from its start.
    void Set(const ClipData& clip, float time);                  // sets all bones; those that the clip doesn't move take their rest pose
    void Mix(const ClipData& clip, float time, float weight);    // blends the clip with the current pose; a weight of 1 is the same as Set
    void Cover(const ClipData& clip, float time);                // sets only the bones that the clip moves

    // Adjust the pose by inverse kinematics. Call these functions after applying the clips. `target` is relative to the model's origin. A
    // weight of 0 changes nothing, a weight of 1 applies the full adjustment.
    void Reach(int hand, Vector3 target, float weight);     // moves the arm so that the hand is at the target, or as close as it can get
    void LookAt(int head, Vector3 target, float weight);    // turns the head towards the target, unless the target is too far behind

    // Returns the walking speed that matches a clip, in units per second: the speed at which feet on the ground move backwards. Returns 0
    // if the model has no feet or they don't move backwards.
    static float FootSpeed(const ModelData& model, const ClipData& clip);

    int Find(std::string_view bone) const;    // index of the bone; -1 if the model has none with this name

    // Return one matrix per bone. The matrices remain valid until the pose changes.
    const std::vector<glm::mat4x3>& BoneMatrices();    // the bone's transform, relative to the model's origin
    const std::vector<glm::mat4x3>& Skin();            // for skinning: moves the bone's vertices from the rest pose to this pose

    // Like Skin, but for another model that moves with these bones, such as a costume. Each bone of the costume follows the wearer's bone
    // of the same name, and is scaled to fit the wearer's body.
    std::vector<glm::mat4x3> SkinOf(const ModelData& worn);

private:
    Bone BoneIn(size_t index, const TrackData* track, float step, bool isLooping) const;
    void TurnBone(int bone, Quaternion turn, float weight);
    const std::vector<const TrackData*>& TracksOf(const ClipData& clip);

    const ModelData* _model;
    std::vector<Bone> _bones;                   // relative to the parent bone
    std::vector<Vector3> _restPositions;        // relative to the model's origin
    std::vector<glm::mat4x3> _places, _skin;    // caches for BoneMatrices and Skin, until the pose changes
    std::unordered_map<const ClipData*, std::vector<const TrackData*>> _tracks;    // one per bone; `nullptr` if the clip doesn't move it
};
