#pragma once

#include "engine/render/Camera.h"

// Lets the player turn the sky by dragging. The stars under the fingers stay under them, even if the camera moves. After a flick, the sky
// keeps turning and gradually slows down.
class SkyDrag
{
public:
    float celestialRotateDampening = 2;    // how fast the sky slows down after a flick; see Dampening::ShareOf

    void Update(const Camera& camera, bool isHeld);    // call every frame; `isHeld` is true while fingers drag the sky

private:
    void Hold(const Camera& camera);

    Vector3 _held{0};       // the point of the sky under the fingers, as a direction in the sky's local space
    size_t _fingers = 0;    // number of fingers dragging the sky
    Vector3 _speed{0};      // rotation axis; its length is the speed in radians per second
};
