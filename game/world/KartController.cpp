#include "game/world/KartController.h"

#include "engine/paths/Paths.h"

LAYOUT(KartController);

void KartController::OnCreate()
{
    _home = Owner()->Parent();
    _animator = GetComponent<Animator>();
}

Vector3 KartController::ParkingPlace(const Object& place)
{
    constexpr float distance = 2;
    return place.Position() + place.Forward() * distance;
}

Quaternion KartController::Parked(Quaternion rotation)
{
    return FromAngles({0, 90, 0}) * rotation;
}

void KartController::Enable(Vector3 position, Quaternion rotation)
{
    const bool isStanding = Owner()->IsActive() && _animator->IsDone();
    Owner()->SetActive(true);
    SeatOff();
    TeleportTo(position, Parked(rotation));
    if (!isStanding)
        _animator->Play("Appear");
}

void KartController::Disable()
{
    if (!Owner()->IsActive())
        return;
    SeatOff();
    Owner()->SetActive(false);
}

void KartController::SeatHuman(MyHumanController& human)
{
    human.Owner()->SetPosition(Owner()->Position());
    human.Owner()->SetRotation(Owner()->Rotation());
    Owner()->AttachTo(human.Owner());
    Owner()->SetLocalPosition({0, 0, 0});
    Owner()->SetLocalAngles({0, 0, 0});
    _seatingHumanController = &human;
    StartOff();
}

void KartController::SeatOff()
{
    StartOff();
    if (Owner()->Parent() != _home.Get())
    {
        Owner()->SetParent(_home.Get());
        Owner()->SetLocalScale(1);    // the kart was scaled with the character, who is enlarged while the camera is far away
    }
    const Ref<MyHumanController> human = std::exchange(_seatingHumanController, {});
    if (!human)
        return;
    constexpr float beside = 2;    // metres to the left of the kart
    human->GetComponent<Animator>()->SetTrigger("JumpTrigger");
    human->Owner()->SetPosition(Paths::Nearest(Owner()->Position() - Owner()->Right() * beside, Paths::Places::Walkable));
}

void KartController::TeleportTo(Vector3 position, Quaternion rotation)
{
    constexpr float metres = 1, degrees = 1;
    const float cosine = std::abs(glm::dot(Owner()->Rotation(), rotation));    // cosine of half the angle between the rotations
    const bool isMoved = glm::distance(Owner()->Position(), position) > metres || cosine < std::cos(glm::radians(degrees / 2));
    Owner()->SetPosition(position);
    Owner()->SetRotation(rotation);
    if (isMoved)
        _animator->Play("Appear");
}

void KartController::StartUp()
{
    _animator->speed = 2;
    _animator->Play("Drive");
}

void KartController::StartOff()
{
    _animator->speed = 1;
    _animator->Stop();
}

// Called when the kart is hidden. That also happens when its driver is hidden, because the kart is attached to the driver. In both cases,
// nobody is driving any more.
void KartController::OnDisable()
{
    _seatingHumanController = {};
}
