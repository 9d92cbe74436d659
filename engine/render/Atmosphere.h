#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// The light, sky and haze of a scene. The moonlight falls along the z axis of this component's object. Fields can be changed at any time.
class Atmosphere : public Listed<Atmosphere>
{
public:
    Colour moonColour = Colour::Of("#DCD3E2");
    float moonlight = 1;                          // scales moonColour
    Colour lightAbove = Colour::Of("#B0BAF4");    // light from the sky, on surfaces that face up
    Colour lightBelow = Colour::Of("#8A70C4");    // light reflected by the ground, on surfaces that face down
    float skylight = 1;                           // scales lightAbove and lightBelow
    Colour rim = Colour::Of("#7FA0FF");           // rim light, on the edges of models, where the surface turns away from the camera
    float lamplight = 1;                          // scales the light that lamps cast on models

    // The colours of the sky's gradient, from the top down.
    Colour skyTop = Colour::Of("#090C21");
    Colour skyMiddle = Colour::Of("#21265C");
    Colour skyHorizon = Colour::Of("#80618F");

    Colour haze = Colour::Of("#5A4F86");
    float hazeStart = 40;    // distance from the camera at which the haze begins, in metres
    float hazeEnd = 160;     // distance beyond which only haze is visible, in metres

    float shadowDistance = 75;      // maximum distance from the camera at which shadows are visible, in metres
    float shadowStrength = 0.8f;    // how much of the moonlight a shadow blocks, 0 to 1
    float exposure = 0;             // brightness of the whole world, in stops: -1 is half as bright

    static constexpr float Dark = -10;    // an exposure at which nothing is visible

    Vector3 MoonlightDirection() const;    // returns the direction in which the moonlight travels
};
