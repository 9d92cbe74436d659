#pragma once

#include "engine/render/Camera.h"

// A view that can be taken up again.
struct CamInfo
{
    Ref<Object> Parent;
    Vector3 LocalPosition{0};
    Vector3 LocalRotEulerAngles{0};
    float FieldOfView = 60;
};

// The camera's ways from one view to another. Of several the last one wins; whoever waited for an earlier one hears so before it begins.
class CameraTransitions : public Component
{
public:
    std::function<void(float)> onZoom;    // sets the field of view on the way
    std::function<void()> onTurned;

    void Go(Vector3 localPosition, Vector3 localAngles, float fieldOfView, double duration, std::function<void()> callback);
    void Tilt(float angle, double duration, std::function<void()> callback);    // looks up or down where it is

    void Then(Tween tween) { _zoom = tween; }    // goes on with another motion, and ends with it

    void Cancel();

    bool IsRunning() const { return _place.IsRunning(); }

    const Tween& RunningMove() const { return _place; }

    CamInfo View() const;           // now
    CamInfo Destination() const;    // or where it goes

private:
    Tween _turn, _zoom, _place;
    CamInfo _destination;
};
