#pragma once

#include "engine/motion/Pose.h"
#include "engine/motion/StateMachine.h"
#include "engine/objects/Object.h"
#include "engine/render/ContentName.h"

// Plays a model's animation clips. A state machine chooses the clip, depending on parameters that the game sets. The game can also enter a
// state directly:
//
//     _animator->Set("Speed", 0.5f);          sets a parameter that transitions can test
//     _animator->SetTrigger("JumpTrigger");
//     _lid->Play("Open");                     enters the state "Open"
//     co_await Until([this] { return _lid->IsDone(); });
//
// Clips play even while nothing is drawn, but the bones are only calculated on demand. A keyframe event in a clip calls the method of the
// same name on one of the object's components. That component's LAYOUT must list the method.
class Animator : public Component
{
public:
    ModelName model;    // provides the bones and clips; calling SetModel on the object's Model component changes this, too

    // Name of the state machine, see StateMachine::Find. If empty, it defaults to the name of the model's skeleton or, if there is none, of
    // the model itself. Takes effect at the next call to SetModel.
    MotionsName motions;
    float speed = 1;    // playback speed; 0 pauses

    // Sets the model and enters the initial state. Cancels Hold and LookAt. Objects from earlier calls to Bone no longer follow their
    // bones.
    void SetModel(const std::string& name);

    // Parameters
    void Set(NameHash parameter, float value);
    float Get(NameHash parameter) const;
    void SetTrigger(NameHash trigger);    // sets a parameter to 1; it goes back to 0 when a transition that tests it is taken

    // Enters a state, such as "Open" or "Base.Open", and plays its clip from the beginning. The cross-fade takes `fade` seconds.
    void Play(NameHash state, float fade = 0);
    void Stop();    // keeps the current pose until the next Play

    NameHash CurrentState() const;    // the state's path, such as "Base.Sit"; empty after Stop
    float NormalizedTime() const;     // how many times the clip has played: 0.5 means half of it
    bool IsDone() const;              // true if the clip has ended or nothing is playing; never true for a looping clip

    float FootSpeed(std::string_view clip) const;    // walking speed that matches the clip, in units per second; 0 if it isn't a walk

    void Advance(double seconds);    // the engine calls this every frame; call it yourself to skip ahead

    // Shows a facial expression on top of the playing clip: "Smile" plays the clip "FaceSmile". With "Default", the playing clip determines
    // the expression.
    void SetFace(std::string_view face);

    // Hold keeps a hand on an object, and LookAt keeps the head turned towards one, whatever clip is playing. Pass `nullptr` to stop.
    // `hand` and `head` are bone names.
    void Hold(std::string_view hand, Object* target);
    void LookAt(Object* target, std::string_view head = "Head");

    // Returns an object that moves with a bone, so that other objects can be attached to it. Returns `nullptr` if there is no such bone.
    Object* Bone(std::string_view bone);

    // The matrices for drawing the model in its current pose, see Pose::Skin. Empty for a model without bones.
    const std::vector<glm::mat4x3>& Skin();
    std::vector<glm::mat4x3> SkinOf(const ModelData& worn);    // for another model that moves with these bones, such as a costume

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    // A state and how far its clip has played.
    struct Playing
    {
        int state = -1;
        const ClipData* clip = nullptr;    // `nullptr` if nothing is playing
        double time = 0;                   // in clip lengths: 1 after the clip has played once
        float footSpeed = 0;               // the clip's FootSpeed, in units per second; 0 if the state isn't a walk

        float Seconds() const;    // the current position in the clip
    };

    struct Parameter
    {
        NameHash name;
        float value = 0;
        bool isTrigger = false;
    };

    // An object that moves with a bone.
    struct BoneAttachment
    {
        int bone;
        Ref<Object> object;
    };

    // What a hand reaches for or the head looks at (IK: inverse kinematics).
    struct IkTarget
    {
        int bone;
        bool isHead;
        Ref<Object> target;
        Vector3 position{0};    // position of `target`, or its last position while `weight` fades out; relative to the model's origin
        float weight = 0;       // 0 to 1; fades in and out
    };

    void SetIkTarget(std::string_view bone, bool isHead, Object* target);
    void AdvanceClip(Playing& playing, double seconds) const;
    void Enter(int state, float fade);
    const ClipData* FindClip(std::string_view name) const;    // searches the model's own clips first, then its skeleton's
    void ChooseFace();
    Parameter& Find(NameHash parameter);
    bool IsPossible(const StateMachine::Transition& transition) const;
    void TakeTransition();
    std::vector<std::string> EventsSince(double time) const;    // keyframe events that the current clip has passed since `time`
    ::Pose* CurrentPose();                                      // `nullptr` for a model without bones
    void MoveWithBone(const BoneAttachment& attachment);
    static void RunAll();
    static const bool isHooked;

    const StateMachine* _machine = nullptr;
    const ModelData* _model = nullptr;
    const SkeletonData* _skeleton = nullptr;
    std::vector<Parameter> _parameters;
    Playing _playing, _previous;    // the current clip, and the one it cross-fades from
    float _fadeLength = 0;          // duration of the latest cross-fade, in seconds
    float _fadeTime = 0;            // seconds since that cross-fade started
    std::string _requestedFace = "Default";
    const ClipData* _face = nullptr;
    double _faceTime = 0;           // seconds; position in the face's clip, which always loops
    std::optional<::Pose> _pose;    // empty for a model without bones
    bool _isPoseOutdated = true;
    std::vector<BoneAttachment> _boneAttachments;
    std::vector<IkTarget> _ikTargets;
};
