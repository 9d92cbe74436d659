#pragma once

#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"

// The band of light across the sky. It turns with its object, whose axes are those of the stars: y to the north, right ascension 0 along -z.
class MilkyWay : public Listed<MilkyWay>
{
public:
    float exposure = 0.2f;    // how bright; 0 is not there
};
