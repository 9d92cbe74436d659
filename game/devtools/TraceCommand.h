#pragma once

#include "game/devtools/Options.h"

// Tells where the children of an object stand, the last one first, in two forms to copy from: "--trace Island --scene scStars --after 1";
// "--open" makes a layout first.
// Returns what the program should.
int TraceCommand(const Options& options, std::string_view firstScene, std::ostream& out);

// The same for an object that is there: in the world first, then names without brackets and each one's own scale.
std::string TraceTransform(const Object& parent);
std::string AllChildOutputs(const Object& parent);
