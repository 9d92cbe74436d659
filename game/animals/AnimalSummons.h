#pragma once

#include "game/animals/MyAnimal.h"
#include "game/camera/CinematicShot.h"

// The cinematic in which a summoned animal arrives: the ground glows, a star falls from the sky and bursts, and the animal appears. The
// player's first animal then meets a character. The animal is in the save before the cinematic starts, so the player loses nothing by
// skipping it.
class AnimalSummons : public Component
{
public:
    Ref<Object> glow;
    Ref<CinematicShot> fallDownShot, explosionShot;

    // Plays the cinematic, then calls `callback`. If another cinematic is running, only calls `callback`.
    static void Show(MyAnimal& animal, bool isFirst, std::function<void()> callback);

private:
    Task _show(Ref<MyAnimal> animal, bool isFirst, std::function<void()> callback);
    Task _present(Ref<MyAnimal> animal, bool isFirst);
    Task _arrive(Ref<MyAnimal> animal, bool isFirst);
    Task _greet(Ref<MyAnimal> animal);
    Task _introduce(Ref<MyAnimal> animal);
};
