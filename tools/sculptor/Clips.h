#pragma once

#include "tools/sculptor/Library.h"

// The clips that a list tells, with what trails behind (ears, tails, scarves) worked out.
std::vector<ClipData> MakeClips(const Body& body);
