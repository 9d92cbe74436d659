#pragma once

#include "engine/motion/Animator.h"
#include "game/humans/MyHumanController.h"

// The kart that belongs to the racer's costume. While a character drives, the kart is attached to the character, who moves as if walking.
class KartController : public Component
{
public:
    void Enable(Vector3 position, Quaternion rotation);    // parks the kart at `position`, turned by 90 degrees from `rotation`
    void Disable();                                        // hides the kart; if somebody is driving it, they get out first

    void SeatHuman(MyHumanController& human);
    void SeatOff();                                            // makes the driver get out, if there is one, and stops the engine
    void TeleportTo(Vector3 position, Quaternion rotation);    // also plays the animation "Appear" if the kart moves noticeably

    void StartUp();     // starts the engine
    void StartOff();    // stops the engine

    // Return the position and rotation of the parked kart: two metres in front of the place where a character stands, and at 90 degrees to
    // the character's direction.
    static Vector3 ParkingPlace(const Object& place);
    static Quaternion Parked(Quaternion rotation);

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Ref<Object> _home;    // the kart's parent while it has no driver
    Ref<Animator> _animator;
    Ref<MyHumanController> _seatingHumanController;
};
