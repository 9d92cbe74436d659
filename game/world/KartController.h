#pragma once

#include "engine/motion/Animator.h"
#include "game/humans/MyHumanController.h"

// The racer's kart. It is driven by walking: who sits in it takes it along.
class KartController : public Component
{
public:
    void Enable(Vector3 position, Quaternion rotation);    // shows it there, a quarter turn from that
    void Disable();                                        // whoever sits in it gets out

    void SeatHuman(MyHumanController& human);
    void SeatOff();
    void TeleportTo(Vector3 position, Quaternion rotation);    // with a hop, when one can see that it moved

    void StartUp();    // the engine
    void StartOff();

    // Where and how it stands for whoever has their place there
    static Vector3 ParkingPlace(const Object& place);
    static Quaternion Parked(Quaternion rotation);

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Ref<Object> _home;    // below which it stands when nobody drives
    Ref<Animator> _animator;
    Ref<MyHumanController> _seatingHumanController;
};
