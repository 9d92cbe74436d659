#pragma once

#include "engine/tasks/Task.h"
#include "game/camera/PhotoTarget.h"

// The camera tours the island: back to see all of it, to the next place, and once round that, until it is stopped. Meanwhile everybody goes on as ever.
class CinematicIdle : public Component
{
public:
    static inline Ref<CinematicIdle> instance;

    void ShowCinematicIdle();
    void StopShowCinematicIdle();    // the camera goes back to where the player had left it

    bool IsDoneIdleMode() const { return !_tour.IsRunning(); }

protected:
    void OnCreate() override;

private:
    Task CoCinematicIdlePlay();
    Task _goRound(Ref<PhotoTarget> place);
    PhotoTarget* GetNextSelectableTransform();

    int _lastSelectableTransformIndex = -1;
    TaskHandle _tour;
};
