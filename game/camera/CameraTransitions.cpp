#include "game/camera/CameraTransitions.h"

void CameraTransitions::Go(Vector3 localPosition, Vector3 localAngles, float fieldOfView, double duration, std::function<void()> callback)
{
    Cancel();
    _destination = {Ref<Object>(Owner()->Parent()), localPosition, localAngles, fieldOfView};
    _turn = Owner()->RotateTo(FromAngles(localAngles), duration).Ease(Easing::InOutQuad).OnEnd([this] { onTurned(); });
    _zoom = Tween::Count(this, GetComponent<Camera>()->fieldOfView, fieldOfView, duration, onZoom).Ease(Easing::InOutQuad);
    _place = Owner()->MoveTo(localPosition, duration).Ease(Easing::InOutQuad).OnEnd(std::move(callback));
}

void CameraTransitions::Tilt(float angle, double duration, std::function<void()> callback)
{
    const Vector3 angles = Owner()->LocalAngles();
    _turn = Owner()->RotateTo(Vector3(angle, angles.y, angles.z), duration).Ease(Easing::InOutQuad).OnEnd(std::move(callback));
}

void CameraTransitions::Cancel()
{
    for (const Tween& tween : {std::exchange(_turn, {}), std::exchange(_zoom, {}), std::exchange(_place, {})})
        tween.Cancel(true);
}

CamInfo CameraTransitions::View() const
{
    return {Ref<Object>(Owner()->Parent()), Owner()->LocalPosition(), Owner()->LocalAngles(), GetComponent<Camera>()->fieldOfView};
}

CamInfo CameraTransitions::Destination() const
{
    return IsRunning() ? _destination : View();
}
