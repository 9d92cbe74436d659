#pragma once

#include "engine/tasks/Task.h"
#include "game/camera/PhotoTarget.h"

// A tour of the island. The camera shows the whole island, circles the next photo target once, and repeats both until the tour is stopped.
// Meanwhile, the game goes on as usual.
class CinematicIdle : public Component
{
public:
    static inline Ref<CinematicIdle> instance;

    void ShowCinematicIdle();
    void StopShowCinematicIdle();    // returns the camera to the view that the player last chose

    bool IsDoneIdleMode() const { return !_tour.IsRunning(); }

protected:
    void OnCreate() override;

private:
    Task CoCinematicIdlePlay();
    Task _circle(Ref<PhotoTarget> target);
    PhotoTarget* GetNextSelectableTransform();

    int _lastSelectableTransformIndex = -1;    // index into PhotoTarget::All()
    TaskHandle _tour;
};
