#include "game/humans/MyHumanController.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/paths/Paths.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Model.h"
#include "engine/picture/Particles.h"
#include "engine/ui/Selectable.h"
#include "game/camera/MyCameraController.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/ActorHold.h"
#include "game/effects/MyEffectManager.h"
#include "game/ui/PopupManager.h"

LAYOUT(MyHumanController, OnToolStrikes);

void MyHumanController::Setup(const HumanCharInfo& info, std::vector<Ref<MyHumanActionPoint>> actionPointList)
{
    _info = info;
    _actionPointList = std::move(actionPointList);

    Owner()->AddComponent<Model>()->SetModel(HumanId());
    _animator = Owner()->AddComponent<Animator>();
    _animator->motions = "Human";
    _animator->SetModel(HumanId());
    _pathAgent = Owner()->AddComponent<PathAgent>();
    _pathAgent->isLocked = true;
    _pause = Owner()->AddComponent<MyPauseActorObject>();

    auto* body = Owner()->AddComponent<Collider>();
    body->shape = SolidShape::Capsule;
    body->size = {1.3f, 2, 1.3f};
    body->centre = {0, 1, 0};
    Owner()->AddComponent<Selectable>()->OnSelect = [this](const Gestures::Finger& finger) { OnSelect(finger); };

    if (_actionPointList.empty())
        return;
    const Object* home = _actionPointList.front()->Owner();    // where they are at work when one comes
    Owner()->SetPosition(home->Position());
    Owner()->SetRotation(home->Rotation());
}

void MyHumanController::SetActive(bool enable)
{
    Owner()->SetActive(enable);
    if (!enable || _humanBillboardUI)
        return;
    _humanBillboardUI = HumanBillboardUI::Place(*Owner(), _info);
    _talkBillboardUi = HumanTalkBillboardUI::Place(*_humanBillboardUI, HumanId());
}

// --- what they do all day ---

void MyHumanController::OnUpdate()
{
    if (MyPauseObject::IsPauseAll)
        return;
    const bool isHeld = ActorHold::IsHeld(Owner());
    if (isHeld)
        KillRandomAction();
    else if (!_playing.IsRunning())
        RunNextAction();

    const Vector3 velocity = _pathAgent->Velocity();
    _animator->Set("Speed", glm::dot(velocity, velocity));
}

// Never the same place twice running.
void MyHumanController::RunNextAction()
{
    const int count = static_cast<int>(_actionPointList.size());
    if (count == 0)
        return;

    const bool isFirst = _lastRandomActionIndex < 0;
    int index = isFirst ? 0 : Random::Range(0, count);
    if (index == _lastRandomActionIndex)
        index = (index + 1) % count;
    _lastRandomActionIndex = index;
    _playing = Run(_play(_actionPointList[index]), _pause->Tag());
}

void MyHumanController::KillRandomAction()
{
    if (!_playing.IsRunning())
        return;
    _playing.Kill();
    for (const Tween& tween : _settling)
        tween.Cancel();
    _pathAgent->ClearPath();
    _pathAgent->isLocked = true;
    SetTool("None");
    SetMotion(MyHumanMotion::Idle);
    _talkBillboardUi->ClearTalk();
    CalmDown();
}

Task MyHumanController::_play(Ref<MyHumanActionPoint> point)
{
    constexpr double turnTime = 0.35;
    SetTool("None");
    SetMotion(MyHumanMotion::Idle);
    co_await CoMoveTo(point->Owner()->Position());

    _settling = {Owner()->MoveInWorldTo(point->Owner()->Position(), turnTime),
                 Owner()->RotateTo(point->Owner()->Rotation(), turnTime).Ease(Easing::InOutQuad)};
    co_await _settling[1];
    SetTool(point->Tool());
    SetMotion(point->currentMotion);
    _talkBillboardUi->SetTalk(point->DrawTalk());
    co_await Seconds(point->duration);
    _talkBillboardUi->ClearTalk();
}

Task MyHumanController::CoMoveTo(Vector3 position)
{
    const Vector3 way = Paths::Nearest(position) - Owner()->Position();
    if (glm::length(Vector2(way.x, way.z)) < _pathAgent->endDistance)
        co_return;

    _pathAgent->isLocked = false;
    _pathAgent->GoTo(position);
    co_await Until([this] { return _pathAgent->HasArrived(); });
    _pathAgent->isLocked = true;
}

void MyHumanController::SetMotion(MyHumanMotion motion)
{
    _animator->Set("Motion", static_cast<float>(motion));
}

void MyHumanController::SetTool(const std::string& equipId)
{
    if (_tool)
        World::Destroy(_tool.Get());
    Object* hand = _animator->Bone("eventpoint_01");
    if (equipId == "None" || !hand)
        return;

    _tool = Layout::Exists(equipId) ? Layout::Create(equipId, hand) : World::Create(equipId, hand);    // some steam or splash
    auto* model = _tool->GetComponent<Model>();
    if (!model)
    {
        model = _tool->AddComponent<Model>();
        model->SetModel(equipId);
    }
    if (!model->Data() || model->Data()->Clips.empty())
        return;
    auto* animator = _tool->AddComponent<Animator>();
    animator->SetModel(equipId);
    animator->Play("Action");
}

void MyHumanController::OnToolStrikes()
{
    if (auto* splash = _tool ? _tool->GetComponentInChildren<Particles>() : nullptr)
        splash->Play();
}

// --- being touched ---

void MyHumanController::OnSelect(const Gestures::Finger&)
{
    constexpr double pause = 2;    // seconds after which one begins to count anew
    constexpr int tooOften = 3;
    if (!PopupManager::instance->IsRootPopup() || MyCinematicManager::IsRunning() || ActorHold::IsHeld(Owner()) || _isAngry)
        return;
    if (MyCameraController::instance)
        MyCameraController::instance->SetLastTargetTransform(Owner());    // a photo shows who was touched last

    _touchCount = Clock::Time() - _lastTouchTime > pause ? 1 : _touchCount + 1;
    _lastTouchTime = Clock::Time();
    if (_touchCount < tooOften)
        return;
    _touchCount = 0;
    PlayAngry();
}

void MyHumanController::PlayAngry()
{
    KillRandomAction();
    _playing = Run(_beAngry(), _pause->Tag());
}

Task MyHumanController::_beAngry()
{
    static constexpr std::array motions{MyHumanMotion::EmotionAngry, MyHumanMotion::EmotionNoNo, MyHumanMotion::EmotionX};
    _isAngry = true;
    FacePlayer();
    _steam = MyEffectManager::instance->GetEffect(MyEffectType::HumanAngry, _animator->Bone("Point_head"));
    _animator->SetFace("Angry");
    SetMotion(motions[Random::Range(0, 3)]);
    co_await Seconds(2);
    CalmDown();
}

void MyHumanController::CalmDown()
{
    if (!std::exchange(_isAngry, false))
        return;
    MyEffectManager::instance->ReturnEffect(std::exchange(_steam, {}));
    _animator->SetFace("Default");
}

TaskHandle MyHumanController::PlayClapOnce()
{
    if (!IsActiveInHierarchy() || ActorHold::IsHeld(Owner()))
        return {};
    KillRandomAction();
    return _playing = Run(_clap(), _pause->Tag());
}

Task MyHumanController::_clap()
{
    FacePlayer();
    SetMotion(MyHumanMotion::Clap);
    co_await Seconds(2);
    SetMotion(MyHumanMotion::Idle);
}

void MyHumanController::FacePlayer()
{
    if (const Camera* camera = Camera::Main())
    {
        const Vector3 eye = camera->Owner()->Position();
        Owner()->LookAt({eye.x, Owner()->Position().y, eye.z});
    }
}
