#pragma once

#include "tools/sculptor/Library.h"

// Returns the body's own animation clips, but not those of its skeleton. The clips include the motion of soft bones, such as ears and
// scarves.
std::vector<ClipData> MakeClips(const Body& body);
