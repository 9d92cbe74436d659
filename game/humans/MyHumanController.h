#pragma once

#include "engine/input/Gestures.h"
#include "engine/motion/Animator.h"
#include "engine/paths/PathAgent.h"
#include "game/core/MyPauseObjects.h"
#include "game/effects/MyEffect.h"
#include "game/humans/HumanTalkBillboardUI.h"
#include "game/humans/MyHumanActionPoint.h"
#include "game/tables/AreaTable.h"

// One of the folk in the world. They go from place to place in their area and do what there is to do; who is patted too often gets angry.
// A feature that needs them takes an ActorHold: they stop whatever they do, and go on by themselves afterwards.
class MyHumanController : public Component
{
public:
    void Setup(const HumanCharInfo& info, std::vector<Ref<MyHumanActionPoint>> actionPointList);

    const std::string& HumanId() const { return _info.HumanCharId; }

    AreaId CurrAreaId() const { return AreaTable::ToEnum(_info.AreaId); }

    void SetActive(bool enable);    // in the world or not yet

    Ref<HumanBillboardUI> HumanBillboard() const { return _humanBillboardUI; }

    Ref<HumanTalkBillboardUI> TalkBillboard() const { return _talkBillboardUi; }

    void SetTool(const std::string& equipId);    // in their hand; "None" takes it away
    void SetMotion(MyHumanMotion motion);
    Task CoMoveTo(Vector3 position);    // on foot
    void FacePlayer();

    void OnToolStrikes();    // told by the clips of work
    void PlayAngry();
    TaskHandle PlayClapOnce();    // whoever is away or needed elsewhere doesn't

protected:
    void OnUpdate() override;

private:
    void RunNextAction();
    void KillRandomAction();
    void OnSelect(const Gestures::Finger& finger);
    Task _play(Ref<MyHumanActionPoint> point);
    Task _beAngry();
    Task _clap();
    void CalmDown();

    HumanCharInfo _info;
    std::vector<Ref<MyHumanActionPoint>> _actionPointList;
    int _lastRandomActionIndex = -1;
    TaskHandle _playing;
    std::array<Tween, 2> _settling;    // the last step to a place, and the turn

    Ref<Animator> _animator;
    Ref<PathAgent> _pathAgent;
    Ref<MyPauseActorObject> _pause;
    Ref<HumanBillboardUI> _humanBillboardUI;
    Ref<HumanTalkBillboardUI> _talkBillboardUi;
    Ref<Object> _tool;

    double _lastTouchTime = 0;
    int _touchCount = 0;
    bool _isAngry = false;
    Ref<MyEffect> _steam;    // while they are
};
