#pragma once

#include "engine/tasks/Task.h"
#include "game/camera/PhotoTarget.h"

// A tour of the island, which goes on until it is stopped. The camera circles one photo target after another, and shows the whole island in
// between. Meanwhile, the game goes on as usual.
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
