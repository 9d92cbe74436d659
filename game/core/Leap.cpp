#include "game/core/Leap.h"

#include "engine/motion/Animator.h"

namespace
{
constexpr double turnDuration = 0.35;    // seconds
}

Tween LeapFrom(Vector3 oldPosition, Object& character)
{
    constexpr double crouch = 0.16, flight = 0.6;    // seconds; the same as in the animation clip
    const Vector3 newPosition = character.Position(), up(0, 1 + glm::distance(oldPosition, newPosition) / 4, 0);
    character.SetPosition(oldPosition);
    character.GetComponent<Animator>()->SetTrigger("JumpTrigger");
    return character.MoveAlong(BezierPath({oldPosition, oldPosition + up, newPosition + up, newPosition}), flight).Delay(crouch);
}

Tween TurnTo(Vector3 point, Object& character)
{
    const Vector3 direction = point - character.Position();
    return character.RotateTo(Vector3(0, glm::degrees(std::atan2(direction.x, direction.z)), 0), turnDuration).Ease(Easing::InOutQuad);
}

Tween TurnFrom(Quaternion oldRotation, Object& character)
{
    const Quaternion newRotation = character.LocalRotation();
    character.SetRotation(oldRotation);
    return character.RotateTo(newRotation, turnDuration).Ease(Easing::InOutQuad);
}
