#include "game/camera/MyCameraController.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"
#include "engine/input/Gestures.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Atmosphere.h"
#include "engine/ui/Canvas.h"
#include "game/camera/PhotoTarget.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"
#include "game/sky/ShootingStarManager.h"
#include "game/ui/SoundManager.h"

LAYOUT(MyCameraController, moveXSensitivity, moveZSensitivity, moveLimitRangeX, moveLimitRangeMinZ, moveLimitRangeMaxZ, zoom, zoomMin,
       zoomMax, EnableUIHideMode);

Ref<MyCameraController> MyCameraController::instance;

namespace
{
constexpr Vector3 focusPosition(0, 7, -13);
constexpr Vector3 focusAngles(18, 0, 0);
constexpr float focusFieldOfView = 70;
constexpr double modeChange = 1;    // seconds
constexpr float lookUpAngle = -30;
constexpr float lookDownAngle = 19;

// How much of what is left goes in this frame; after a while the same has gone, however long frames are.
float ShareOf(float dampening)
{
    return dampening < 0 ? 1 : 1 - std::exp(-dampening * static_cast<float>(Clock::DeltaTime()));
}

float Signed(float degrees)
{
    return std::remainder(degrees, 360.0f);
}
}

// --- life ---

void MyCameraController::OnCreate()
{
    if (!instance)
        instance = this;
    _camera = GetComponent<Camera>();
    _first = _backedUp = GetCurrCamInfo();
    _tilt = Signed(Owner()->LocalAngles().x);
    _orbitPivot = World::Create("OrbitPivot");
}

void MyCameraController::OnStart()
{
    SetFieldOfView(zoom);
}

void MyCameraController::SetFieldOfView(float value)
{
    zoom = _smoothZoom = _camera->fieldOfView = value;
    if (Atmosphere* air = Atmosphere::Current())
        air->shadowDistance = shadowDistanceOffset + zoomMax - value;
}

// What is flat in the sky faces whoever looks at it.
void MyCameraController::TurnSkyToCamera()
{
    if (_shownFrom == Owner()->WorldMatrix())
        return;
    _shownFrom = Owner()->WorldMatrix();
    if (ConstellationManager* figures = ConstellationManager::Instance())
        figures->UpdateAllConstellation(true, false);
}

// --- modes ---

void MyCameraController::SetCameraMode(CameraMode mode, Object* target, bool isRotateAround, std::function<void()> callback)
{
    const bool needsTarget = mode == CameraMode::TPS || mode == CameraMode::Cinematic || mode == CameraMode::Intro;
    if (!target)
        target = FindTarget();
    if (target || !needsTarget)
        StartMode(mode, target, isRotateAround, std::move(callback));
}

Object* MyCameraController::FindTarget()
{
    if (_lastSelectedTarget)
        return _lastSelectedTarget.Get();
    const std::vector<PhotoTarget*>& targets = PhotoTarget::Instances();
    if (_seletableIndex >= std::ssize(targets))
        _seletableIndex = 0;
    return targets.empty() ? nullptr : targets[_seletableIndex]->Owner();
}

void MyCameraController::StartMode(CameraMode mode, Object* target, bool isRotateAround, std::function<void()> callback)
{
    const bool isFree = _mode == CameraMode::Default, isPaused = IsPauseInput;
    const CamInfo place = _move[2].IsRunning() ? _destination : GetCurrCamInfo();
    CancelMove();    // whoever waited for it hears so before anything changes
    ResetAllRemainingValues();
    if (isFree && mode != CameraMode::Default)
        _backedUp = place;

    ConstellationManager* figures = ConstellationManager::Instance();
    const auto begin = [&]
    {
        _mode = CameraMode::None;
        SetOrbitTarget(true, target);
        Owner()->SetParent(_orbitPivot.Get());
        if (figures && mode != CameraMode::Intro)
        {
            figures->SetTwinkleLoop(true);
            figures->PlayAllTwinkleLoop(2);
        }
    };

    switch (mode)
    {
    case CameraMode::Intro:
        begin();
        Owner()->SetLocalPosition(focusPosition);
        EndMode(CameraMode::TPS, {});
        break;

    case CameraMode::TPS:
        begin();
        IsPauseInput = true;
        MoveMainCameraTransform(focusPosition, Owner()->LocalAngles(), focusFieldOfView, modeChange,
                                [this, isRotateAround, callback = std::move(callback)]
                                {
                                    const auto end = [this, callback]
                                    {
                                        IsPauseInput = false;
                                        EndMode(CameraMode::TPS, callback);
                                    };
                                    if (!isRotateAround)
                                        return end();
                                    const float yaw = _orbitPivot->LocalAngles().y;
                                    _move[1] = Tween::Count(this, 0, 1, 3,
                                                            [this, yaw](float part)
                                                            {
                                                                _orbitPitch = _smoothPitch = orbitPitchMin * part;
                                                                _orbitYaw = _smoothYaw = yaw + 360 * part;
                                                                _orbitPivot->SetLocalAngles({_smoothPitch, _smoothYaw, 0});
                                                            })
                                                   .Ease(Easing::InOutQuad)
                                                   .OnEnd(end);
                                });
        break;

    case CameraMode::Default:
        _mode = CameraMode::None;
        Owner()->SetParent(_first.Parent.Get());
        _orbitPivot->SetPosition({0, 0, 0});
        _orbitPivot->SetLocalAngles({0, 0, 0});
        if (figures)
            figures->SetTwinkleLoop(false);
        IsPauseInput = true;
        MoveMainCameraTransform(_backedUp.LocalPosition, _first.LocalRotEulerAngles, _backedUp.FieldOfView, modeChange,
                                [this, callback = std::move(callback)]
                                {
                                    IsPauseInput = false;
                                    EndMode(CameraMode::Default, callback);
                                });
        break;

    case CameraMode::Cinematic:
        begin();
        _lastSelectedTarget = target;
        IsPauseInput = isPaused;    // the cinematic says when fingers count
        MoveMainCameraTransform(focusPosition, focusAngles, focusFieldOfView, modeChange,
                                [this, callback = std::move(callback)] { EndMode(CameraMode::TPS, callback); });
        break;

    case CameraMode::Idle:
        EndMode(CameraMode::Idle, callback);
        break;

    case CameraMode::None:
    case CameraMode::FPS:
    case CameraMode::Constellation:
        break;
    }
}

void MyCameraController::EndMode(CameraMode mode, const std::function<void()>& callback)
{
    _mode = mode;
    if (callback)
        callback();
}

// --- moves ---

void MyCameraController::CancelMove()
{
    for (const Tween& tween : std::exchange(_move, {}))
        tween.Cancel(true);
    CancelBounces();
}

void MyCameraController::MoveMainCameraTransform(Vector3 localPosition, Vector3 localAngles, float fieldOfView, double duration,
                                                 std::function<void()> callback)
{
    CancelMove();
    _destination = {Ref<Object>(Owner()->Parent()), localPosition, localAngles, fieldOfView};
    _move[0] = Owner()
                   ->RotateTo(FromAngles(localAngles), duration)
                   .Ease(Easing::InOutQuad)
                   .OnEnd([this] { _tilt = Signed(Owner()->LocalAngles().x); });
    _move[1] = Tween::Count(this, zoom, fieldOfView, duration, [this](float value) { SetFieldOfView(value); }).Ease(Easing::InOutQuad);
    _move[2] = Owner()->MoveTo(localPosition, duration).Ease(Easing::InOutQuad).OnEnd(std::move(callback));
}

Task MyCameraController::MoveCamera(CamInfo info, double duration)
{
    Owner()->SetParent(info.Parent ? info.Parent.Get() : _first.Parent.Get());
    co_await NextFrame();
    MoveMainCameraTransform(info.LocalPosition, info.LocalRotEulerAngles, info.FieldOfView, duration);
    co_await _move[2];
}

CamInfo MyCameraController::GetCurrCamInfo() const
{
    return {Ref<Object>(Owner()->Parent()), Owner()->LocalPosition(), Owner()->LocalAngles(), _camera->fieldOfView};
}

void MyCameraController::SetObservationMode(double duration, std::function<void()> callback)
{
    IsObservationMode = !IsObservationMode;
    const bool isUp = IsObservationMode;
    if (ConstellationManager* figures = ConstellationManager::Instance())
        figures->isObservationMode = isUp;
    const Vector3 angles = Owner()->LocalAngles();
    _move[0] = Owner()
                   ->RotateTo(Vector3(isUp ? lookUpAngle : lookDownAngle, angles.y, angles.z), duration)
                   .Ease(Easing::InOutQuad)
                   .OnEnd(
                       [this, isUp, callback = std::move(callback)]
                       {
                           _tilt = isUp ? lookUpAngle : lookDownAngle;
                           if (isUp)
                               ShootingStarManager::Instance()->PlayShootingStarOnce(SHOOTINGSTAR_SPAWN_POS::TOP_LEFT, 0, -10);
                           if (callback)
                               callback();
                       });
}

void MyCameraController::StopObservationMode()
{
    IsObservationMode = false;
    if (ConstellationManager* figures = ConstellationManager::Instance())
        figures->isObservationMode = false;
    SoundManager::instance->PlayBgm(BgmType::bgm_main);
}

void MyCameraController::ForceSetPositionOpenWeirdTutorial()
{
    _backedUp.LocalPosition = {-16, _first.LocalPosition.y, -9};
    _backedUp.FieldOfView = 55;
}

void MyCameraController::ResetAllRemainingValues()
{
    _remainingPan = Vector3(0);
    const Vector3 turned = _orbitPivot->LocalAngles();
    _orbitPitch = _smoothPitch = Signed(turned.x);
    _orbitYaw = _smoothYaw = turned.y;
}

// --- what it turns around ---

void MyCameraController::SetOrbitTarget(bool isJump, Object* target)
{
    _orbitTarget = target;
    if (isJump)
        _orbitPivot->SetPosition(target->Position());
    IsMovingOrbit = true;
    UpdateOrbitPitchMin();
    TweenOrbitPitchToDefaultMin();
}

void MyCameraController::SetCameraTarget(Object* target)
{
    MyDebug::Log("> SetCameraTarget name: " + target->name);
    SetOrbitTarget(true, target);
}

void MyCameraController::OnCameraTargetRight()
{
    MyDebug::Log("> OnCameraTargetRight");
    StepToPhotoTarget(1);
}

void MyCameraController::OnCameraTargetLeft()
{
    MyDebug::Log("> OnCameraTargetLeft");
    StepToPhotoTarget(-1);
}

void MyCameraController::StepToPhotoTarget(int step)
{
    const std::vector<PhotoTarget*>& targets = PhotoTarget::Instances();
    if (targets.empty())
        return;
    const int last = static_cast<int>(targets.size()) - 1, next = _seletableIndex + step;
    _seletableIndex = next < 0 ? last : next <= last ? next : step > 0 ? 0 : last;
    SetOrbitTarget(false, targets[_seletableIndex]->Owner());
}

std::string MyCameraController::GetCameraOrbitTargetName() const
{
    return _orbitTarget ? _orbitTarget->name : "None";
}

void MyCameraController::UpdateOrbitPitchMin()
{
    _pitchFloor = orbitPitchMin - 2 * _orbitPivot->LocalPosition().y;
}

void MyCameraController::TweenOrbitPitchToDefaultMin()
{
    if (_orbitPitch >= orbitPitchMin)
        return;
    _orbitPivot->RotateTo(Vector3(orbitPitchMin, _orbitPivot->LocalAngles().y, 0), 0.2)
        .OnEnd([this] { _orbitPitch = _smoothPitch = orbitPitchMin; });
}

// --- fingers ---

void MyCameraController::OnLateUpdate()
{
    if (!IsPauseInput)
    {
        for (const Gestures::Finger& finger : Gestures::Down())
            OnFingerDown(finger.position, finger.isOverInterface);
        if (!Gestures::Up().empty())
            OnFingerUp();
    }

    UpdateTouchMode();
    if (Gestures::Fingers().empty() && Gestures::PinchRatio() != 1)
        _touchTarget = TouchTarget::Land;    // the wheel turns over the world only
    const Vector2 drag = IsPauseInput ? Vector2(0) : Gestures::MeanDelta() / Canvas::PixelsPerUnit();
    const bool isOrbiting = _mode == CameraMode::TPS, isIdle = _mode == CameraMode::Idle,
               isTilting = _touchMode == TouchMode::MultiTouchScroll;
    const bool isOnLand = _touchTarget == TouchTarget::Land && !IsARModeOn && !isIdle && !isTilting;

    if (isTilting && _touchTarget != TouchTarget::UI && !IsARModeOn && !isIdle)
        CameraRotateUpDown();
    if (!isTilting && _touchTarget != TouchTarget::UI && !isIdle)
        CameraZoomSmooth();
    if (isOnLand && !isOrbiting)
        CameraMoveSmooth(drag);
    else if (isOnLand)
        CameraOrbitSmooth(drag);
    if ((isOrbiting && !IsARModeOn) || isIdle)
        CameraOrbitFollow();
    if (_touchTarget == TouchTarget::Celestial && !IsARModeOn && !isTilting)
        CelestialRotate(drag);
    TurnSkyToCamera();
}

void MyCameraController::OnFingerDown(Vector2 point, bool isOverInterface)
{
    CancelBounces();
    _isBackX = _isBackZ = false;
    _remainingPan = Vector3(0);

    const Physics::Hit hit = isOverInterface ? Physics::Hit() : Physics::Cast(_camera->RayThrough(point));
    const float landsHeight =
        (IsObservationMode ? 0.15f : 0.3f) * static_cast<float>(Screen::Height());    // below it one always means the land
    if (isOverInterface || (hit && hit.object->Tag() == "BillboardUI"))
        _touchTarget = TouchTarget::UI;
    else
        _touchTarget = hit || point.y <= landsHeight ? TouchTarget::Land : TouchTarget::Celestial;

    if (LandFirstTouchCheck && _mode == CameraMode::Default && _touchTarget != TouchTarget::UI)
    {
        LandFirstTouchCheck = false;
        MoveMainCameraTransform(_first.LocalPosition, _first.LocalRotEulerAngles, _first.FieldOfView, 1);
    }
}

void MyCameraController::CancelBounces()
{
    for (const Tween& bounce : std::exchange(_bounces, {}))
        bounce.Cancel();
}

// What went beyond its limits comes back.
void MyCameraController::OnFingerUp()
{
    if (_move[2].IsRunning())
        return;    // it goes somewhere else

    const Vector3 position = Owner()->LocalPosition();
    const Vector3 back(std::clamp(position.x, -moveLimitRangeX, moveLimitRangeX), position.y,
                       std::clamp(position.z, -moveLimitRangeMinZ, moveLimitRangeMaxZ));
    const auto springBack = [&](bool isBeyond, bool& isBack, double duration)
    {
        if (!isBeyond || std::exchange(isBack, true) || _mode != CameraMode::Default)
            return;
        _remainingPan = Vector3(0);
        _bounces[0] = Owner()->MoveTo(back, duration);
    };
    springBack(position.x != back.x, _isBackX, moveBounceDuration);
    springBack(position.z != back.z, _isBackZ, zoomBounceDuration);

    zoom = std::clamp(zoom, zoomMin, Widest());
    if (const float inside = std::clamp(_smoothZoom, zoomMin, Widest()); inside != _smoothZoom)
        _bounces[1] = Tween::Count(this, _smoothZoom, inside, zoomBounceDuration, [this](float value) { SetFieldOfView(value); });
}

float MyCameraController::Widest() const
{
    return _mode == CameraMode::TPS ? zoomMaxPhotoMode : zoomMax;
}

// Two fingers mean nothing until they have moved a little.
void MyCameraController::UpdateTouchMode()
{
    const std::vector<Gestures::Finger>& fingers = Gestures::Fingers();
    if (fingers.size() < 2)
    {
        _touchMode = fingers.empty() ? TouchMode::None : TouchMode::SingleTouch;
        return;
    }
    if (_touchMode > TouchMode::SingleTouch)
        return;

    const Vector2 moved = fingers[0].delta + fingers[1].delta;
    const float enough = static_cast<float>(Screen::Width() + Screen::Height()) * 0.01f;
    const bool isSameWay = (fingers[0].Swipe().y > 0) == (fingers[1].Swipe().y > 0);
    if (glm::length(moved) < enough && Gestures::PinchRatio() == 1)
        _touchMode = TouchMode::SingleTouch;
    else
        _touchMode = EnableUIHideMode && isSameWay && std::abs(moved.y) > std::abs(moved.x) ? TouchMode::MultiTouchScroll
                                                                                            : TouchMode::MultiTouchZoom;
}

void MyCameraController::CameraRotateUpDown()
{
    const Vector2 drag = IsPauseInput ? Vector2(0) : Gestures::MeanDelta();
    if (std::abs(drag.x) > std::abs(drag.y) || drag.y == 0)
        return;
    const float range = std::abs(_camXAxisRotateMinAngleX) + std::abs(_camXAxisRotateMaxAngleX);
    _tilt -= _camera->fieldOfView / 90 * _camXAxisRotateSensitivity * range * drag.y / static_cast<float>(Screen::Height());
    _tilt = std::clamp(_tilt, _camXAxisRotateMinAngleX, _camXAxisRotateMaxAngleX);
    Owner()->SetLocalAngles({_tilt, 0, 0});
}

void MyCameraController::CameraZoomSmooth()
{
    const float ratio = IsPauseInput ? 1 : Gestures::PinchRatio(zoomSensitivity);
    zoom *= ratio;
    if (_mode == CameraMode::TPS || _mode == CameraMode::Default)
    {
        const bool isByWheel = ratio != 1 && Gestures::Fingers().empty();    // which nobody lifts to let it spring back
        const float beyond = isByWheel ? 0 : zoomBounceRange;
        zoom = std::clamp(zoom, zoomMin - beyond, Widest() + beyond);
    }
    if (_smoothZoom != zoom)
    {
        const float wanted = zoom;
        SetFieldOfView(std::lerp(_smoothZoom, wanted, ShareOf(zoomDampening)));
        zoom = wanted;
    }
}

void MyCameraController::CameraMoveSmooth(Vector2 drag)
{
    const Vector3 from = Owner()->LocalPosition();
    _remainingPan -= Vector3(moveXSensitivity * drag.x, 0, moveZSensitivity * drag.y);
    const Vector3 step = _remainingPan * ShareOf(moveDampening);
    _remainingPan -= step;
    if (step == Vector3(0))
        return;

    const float x = moveLimitRangeX + moveBounceRangeX;
    Owner()->SetLocalPosition({std::clamp(from.x + step.x, -x, x), from.y,
                               std::clamp(from.z + step.z, -moveLimitRangeMinZ - moveBounceRangeZ, moveLimitRangeMaxZ + moveBounceRangeZ)});
}

void MyCameraController::CameraOrbitSmooth(Vector2 drag)
{
    const float reach = _camera->fieldOfView / 90;
    _orbitYaw += reach * drag.x * orbitYawSensitivity;
    _orbitPitch -= reach * drag.y * orbitPitchSensitivity;
    UpdateOrbitPitchMin();
    _orbitPitch = std::clamp(_orbitPitch, _pitchFloor, orbitPitchMax);
    const float share = ShareOf(orbitDampening);
    _smoothPitch = std::lerp(_smoothPitch, _orbitPitch, share);
    _smoothYaw = std::lerp(_smoothYaw, _orbitYaw, share);
    _orbitPivot->SetLocalAngles({_smoothPitch, _smoothYaw, 0});
}

void MyCameraController::CameraOrbitFollow()
{
    if (!_orbitTarget)
    {
        IsMovingOrbit = false;
        return;
    }
    _orbitPivot->SetPosition(glm::mix(_orbitPivot->Position(), _orbitTarget->Position(), ShareOf(orbitFollowDampening)));
    IsMovingOrbit = glm::distance(_orbitPivot->Position(), _orbitTarget->Position()) > 0.01f;
}

// The sky follows the finger at once, then turns on and comes to rest.
void MyCameraController::CelestialRotate(Vector2 drag)
{
    CelestialSphereController* sphere = CelestialSphereController::instance.Get();
    if (!sphere)
        return;

    Object* sky = sphere->Owner();
    if (!IsPauseInput)
        sphere->StopRotate();    // nobody else turns it under the player's finger
    if (drag != Vector2(0))
    {
        const Vector2 degrees = drag * _camera->fieldOfView * 0.01f * celestialRotateSensitivity;
        const Quaternion before = sky->LocalRotation();
        sky->Rotate(Owner()->Up(), degrees.x);
        sky->Rotate(-Owner()->Right(), degrees.y);
        _remainingTurn = glm::normalize(_remainingTurn * (glm::inverse(before) * sky->LocalRotation()));
    }
    if (glm::angle(_remainingTurn) < 1e-4f)
        return;
    const Quaternion next = glm::slerp(_remainingTurn, Quaternion(1, 0, 0, 0), ShareOf(celestialRotateDampening));
    sky->SetLocalRotation(glm::normalize(sky->LocalRotation() * glm::inverse(next) * _remainingTurn));
    _remainingTurn = next;
}
