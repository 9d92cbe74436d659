#pragma once

#include "engine/render/Camera.h"

// What the latest touch began on, which decides what a drag moves. The value is kept after the finger has lifted, so that the camera can
// glide to a stop.
ENUM(TouchTarget, UI, Celestial, Land, CameraSelectableObject)

// Interprets the player's touches for the camera: whether they move the land or the sky, and whether two fingers zoom or tilt.
class CameraTouch
{
public:
    TouchTarget Target() const { return _target; }

    bool IsTilting() const { return _mode == TouchMode::MultiTouchScroll; }

    // Call this when a finger touches the screen. In the bottom part of the screen, every touch counts as a touch on the land. `landShare`
    // is the height of that part, as a fraction of the screen's height.
    void Down(const Camera& camera, Vector2 point, bool beganOnUI, float landShare);
    void Update(bool canTilt);    // call every frame; without `canTilt`, two fingers only zoom

private:
    enum class TouchMode
    {
        None,
        SingleTouch,    // one finger, or two whose gesture isn't clear yet
        MultiTouchScroll,
        MultiTouchZoom
    };

    TouchTarget _target = TouchTarget::UI;
    TouchMode _mode = TouchMode::None;
    Vector2 _together{0}, _apart{0};    // sum and difference of two fingers' movements since both touched the screen, in pixels
};
