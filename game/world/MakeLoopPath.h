#pragma once

#include "engine/layout/Layout.h"
#include "engine/motion/BezierPath.h"

// A corner of a road, rounded by a curve.
struct PathCorner
{
    static constexpr std::string_view Expected = "four numbers: x, y, z and bend";

    Vector3 place{0};
    float bend = 0;    // distance from the corner to either end of the curve, in metres
};

bool ParseValue(std::string_view text, PathCorner& value);    // parses text of the form "x y z bend"

// Returns a closed path with rounded corners, for vehicles that drive in a loop.
BezierPath MakeLoopPath(const std::vector<PathCorner>& corners);
