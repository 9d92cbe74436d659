#pragma once

#include "engine/objects/Listed.h"
#include "engine/ui/Label.h"

// The name of a star, constellation or planet in the sky. Names are faint below the horizon, and never cover a planet, the Sun or the Moon.
// Where names would overlap, only the brightest object's name is shown.
class SkyLabel : public Listed<SkyLabel, Label>
{
public:
    float magnitude = 0;    // magnitude of the labelled object; lower is brighter
    Ref<Widget> body;       // the planet's sprite, which no name may cover; empty for stars and constellations

    SkyLabel() { alpha = 0; }    // hidden until MakeRoom finds space for the name

    static void MakeRoom();    // shows and hides names, so that none overlap in the camera's current view

private:
    float _targetAlpha = 0;
};
