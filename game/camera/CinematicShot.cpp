#include "game/camera/CinematicShot.h"

#include "engine/layout/Layout.h"
#include "engine/motion/Animator.h"
#include "engine/render/Model.h"

LAYOUT(CinematicShot, effect, bone, fieldOfView, OnMoment, OnEffect, OnCompleted);

Task CinematicShot::Play()
{
    _hasHappened = _isDone = false;
    GetComponent<Model>()->fliesFar = true;
    Owner()->SetActive(true);
    GetComponent<Animator>()->Play("Action");
    co_await Until([this] { return _isDone; });
}

CamInfo CinematicShot::CameraPlace() const
{
    return {.Parent = GetComponent<Animator>()->Bone("Camera"), .FieldOfView = fieldOfView};
}

void CinematicShot::OnEffect()
{
    Object* part = bone.empty() ? nullptr : GetComponent<Animator>()->Bone(bone);
    Layout::Create(effect, part ? part : Owner());
}
