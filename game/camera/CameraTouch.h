#pragma once

#include "engine/render/Camera.h"

// What the last finger came down on. The camera keeps gliding after the finger has left, so this stays until the next one.
ENUM(TouchTarget, UI, Celestial, Land, CameraSelectableObject)

// What the player's fingers mean to the camera: where the last one came down, and whether two of them come closer or look up.
class CameraTouch
{
public:
    TouchTarget Target() const { return _target; }

    bool IsTilting() const { return _mode == TouchMode::MultiTouchScroll; }

    // In the lowest part of the screen one always means the land.
    void Down(const Camera& camera, Vector2 point, bool beganOnUI, float landsShare);
    void Update(bool canTilt);

private:
    enum class TouchMode
    {
        None,
        SingleTouch,    // or two fingers whose meaning is not clear yet
        MultiTouchScroll,
        MultiTouchZoom
    };

    TouchTarget _target = TouchTarget::UI;
    TouchMode _mode = TouchMode::None;
    Vector2 _together{0}, _apart{0};    // how far two of them have gone since both are there, added up and one against the other
};
