#pragma once

#include "engine/layout/Layout.h"
#include "engine/motion/BezierPath.h"

struct PathCorner
{
    Vector3 place{0};
    float bend = 0;    // how far before it the way begins to turn
};

bool ParseValue(std::string_view text, PathCorner& value);    // "x y z bend"

// A way that comes back to where it began, for what drives round and round.
BezierPath MakeLoopPath(const std::vector<PathCorner>& corners);
