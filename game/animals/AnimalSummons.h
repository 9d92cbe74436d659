#pragma once

#include "game/animals/MyAnimal.h"
#include "game/camera/CinematicShot.h"

// How an animal comes: the ground glows, something falls from the sky, a soft bang, and there it is. The very first one then gets to know
// somebody. It is the player's already; all this only shows it, and may be skipped at any moment.
class AnimalSummons : public Component
{
public:
    Ref<Object> glow;
    Ref<CinematicShot> fallDownShot, explosionShot;

    // Without the show, when another one plays. The callback comes in any case.
    static void Show(MyAnimal& animal, bool isFirst, std::function<void()> callback);

private:
    Task _show(Ref<MyAnimal> animal, bool isFirst, std::function<void()> callback);
    Task _present(Ref<MyAnimal> animal, bool isFirst);
    Task _arrive(Ref<MyAnimal> animal, bool isFirst);
    Task _greet(Ref<MyAnimal> animal);
    Task _introduce(Ref<MyAnimal> animal);
};
