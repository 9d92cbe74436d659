#pragma once

#include "engine/render/Camera.h"

// A view that the camera can move to, or return to later.
struct CamInfo
{
    Ref<Object> Parent;    // the position and the angles are relative to this object
    Vector3 LocalPosition{0};
    Vector3 LocalRotEulerAngles{0};
    float FieldOfView = 60;
};

// Moves the camera from one view to another. Before a new move starts, the running one is cancelled and its callback runs.
class CameraTransitions : public Component
{
public:
    std::function<void(float)> onZoom;    // called with the new field of view in every frame of a move
    std::function<void()> onTurned;       // called when a move has ended and the camera has its new angles

    void Go(Vector3 localPosition, Vector3 localAngles, float fieldOfView, double duration, std::function<void()> callback);
    void Tilt(float angle, double duration, std::function<void()> callback);    // `angle` is the new pitch in degrees; negative is up

    void Then(Tween tween) { _zoom = tween; }    // adds `tween` to the current move, so that Cancel ends it, too

    void Cancel();    // stops the camera where it is, and runs the move's callback

    bool IsRunning() const { return _place.IsRunning(); }

    const Tween& RunningMove() const { return _place; }

    CamInfo View() const;           // the current view
    CamInfo Destination() const;    // the view at the end of the running move, or the current view if there is none

private:
    Tween _turn, _zoom, _place;
    CamInfo _destination;
};
