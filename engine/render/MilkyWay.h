#pragma once

#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// The Milky Way, as a band of light across the sky. It turns with its object, like the stars: the object's y axis points to the celestial
// north pole, and its -z axis to right ascension 0.
class MilkyWay : public Listed<MilkyWay>
{
public:
    float exposure = 0.2f;    // scales the brightness; 0 hides the Milky Way. Unlike Atmosphere::exposure, this isn't in stops
};
