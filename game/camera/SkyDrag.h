#pragma once

#include "engine/render/Camera.h"

// The sky under the player's fingers: the stars that they hold stay there, whatever the camera does meanwhile. After a flick it turns softly on.
class SkyDrag
{
public:
    float celestialRotateDampening = 2;

    void Update(const Camera& camera, bool isHeld);    // in every frame

private:
    void Hold(const Camera& camera);

    Vector3 _held{0};       // what is under the fingers, in the sky's own frame
    size_t _fingers = 0;    // that hold it
    Vector3 _speed{0};      // radians a second about this axis
};
