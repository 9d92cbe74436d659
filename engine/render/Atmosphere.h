#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// The light and the air of a scene: one moon, whose light falls along this object's z, a sky that shines from above, and haze far away.
// A theme is a layout with other colours; every field can be changed over time.
class Atmosphere : public Listed<Atmosphere>
{
public:
    Colour moonColour = Colour::Of("#DCD3E2");
    float moonlight = 1;
    Colour lightAbove = Colour::Of("#B0BAF4");    // what the sky gives to whatever looks up
    Colour lightBelow = Colour::Of("#8A70C4");    // and what comes back from the ground
    float skylight = 1;
    Colour rim = Colour::Of("#7FA0FF");    // where a surface turns away
    float lamplight = 1;                   // what all lamps shine on the land

    Colour skyTop = Colour::Of("#090C21");
    Colour skyMiddle = Colour::Of("#21265C");
    Colour skyHorizon = Colour::Of("#80618F");

    Colour haze = Colour::Of("#5A4F86");
    float hazeStart = 40;    // metres
    float hazeEnd = 160;

    float shadowDistance = 75;    // metres from the camera
    float shadowStrength = 0.8f;
    float exposure = 0;    // of the whole world, in stops: -1 is half as bright

    static constexpr float Dark = -10;    // an exposure at which nothing is seen

    Vector3 MoonlightDirection() const;    // the way it goes
};
