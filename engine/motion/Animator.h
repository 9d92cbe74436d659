#pragma once

#include "engine/motion/Pose.h"
#include "engine/motion/StateMachine.h"
#include "engine/objects/Object.h"
#include "engine/render/ContentName.h"

// Plays the clips of a model, told by a state machine or by name:
//
//     _animator->Set("Speed", 0.5f);          what the state machine looks at
//     _animator->SetTrigger("JumpTrigger");
//     _lid->Play("Open");                     one clip
//     co_await Until([this] { return _lid->IsDone(); });
//
// It runs from the clips' lengths, with or without a picture; bones are only worked out when something asks for them. At a keyframe event
// the operation of that name is called on the components of its object.
class Animator : public Component
{
public:
    ModelName model;        // whose bones and clips; the model drawn on the same object says it too
    MotionsName motions;    // the state machine; without one: that of the model's skeleton, else one state for each clip
    float speed = 1;

    void SetModel(const std::string& name);

    // Parameters
    void Set(NameHash parameter, float value);
    float Get(NameHash parameter) const;
    void SetTrigger(NameHash trigger);    // on until a way between states has used it

    // At once, from its beginning. "Open" or "Base.Open"
    void Play(NameHash state, float fade = 0);
    void Stop();    // stands still until the next Play

    NameHash CurrentState() const;    // its path, as "Base.Sit"
    float NormalizedTime() const;     // 1 is one full play; grows past it
    bool IsDone() const;              // it has played through, or nothing plays; one that loops is never done

    float FootSpeed(std::string_view clip) const;    // how fast its feet go over the ground in it, in units a second; 0 where they don't

    void Advance(double seconds);    // at once, as each frame does it

    // "Smile" wears the clip "FaceSmile" over whatever else it does. "Default" leaves the choice to the clips.
    void SetFace(std::string_view face);

    // Over what the clips say, until it is given nothing: a hand that keeps to a thing, and a head that follows one.
    void Hold(std::string_view hand, Object* thing);
    void LookAt(Object* thing, std::string_view head = "Head");

    // An object that goes with a bone, to hang things on; nothing when there is no such bone.
    Object* Bone(std::string_view bone);

    // For drawing: what the bones do to the vertices. Empty for a model without bones.
    const std::vector<glm::mat4x3>& Skin();
    std::vector<glm::mat4x3> SkinOf(const ModelData& worn);    // for what it wears

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Playing
    {
        int state = -1;
        const ClipData* clip = nullptr;
        double time = 0;    // in lengths of the clip
        float pace = 0;     // of its feet, in units a second; 0 for who has none, or doesn't walk

        float Seconds() const;    // from its beginning
    };

    struct Parameter
    {
        NameHash name;
        float value = 0;
        bool isTrigger = false;
    };

    struct BoneAttachment
    {
        int bone;
        Ref<Object> object;
    };

    struct IkTarget
    {
        int bone;
        bool isHead;
        Ref<Object> thing;
        Vector3 place{0};    // from the model's origin, where it was last
        float share = 0;
    };

    void Seek(std::string_view bone, bool isHead, Object* thing);
    void Move(Playing& playing, double seconds) const;
    void Enter(int state, float fade);
    const ClipData* FindClip(std::string_view name) const;
    void ChooseFace();
    Parameter& Find(NameHash parameter);
    bool Applies(const StateMachine::Transition& way) const;
    void TakeTransition();
    std::vector<std::string> EventsSince(double time) const;
    ::Pose* Bones();
    void Hang(const BoneAttachment& attachment);
    static void RunAll();
    static const bool isHooked;

    const StateMachine* _machine = nullptr;
    const ModelData* _model = nullptr;
    const SkeletonData* _skeleton = nullptr;
    std::vector<Parameter> _parameters;
    Playing _playing, _before;    // it fades from the one before
    float _fadeLength = 0, _faded = 0;
    std::string _askedFace = "Default";
    const ClipData* _face = nullptr;
    double _faceTime = 0;    // seconds
    std::optional<::Pose> _pose;
    bool _isPoseOld = true;
    std::vector<BoneAttachment> _boneAttachments;
    std::vector<IkTarget> _ikTargets;
};
