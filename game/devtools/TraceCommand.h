#pragma once

#include "game/devtools/Options.h"

// Prints the positions, angles and scales of an object's children, for copying into code: "--trace Island --scene scStars --after 1" prints
// the children of "Island" after a second of play. "--open LAYOUT" first creates the objects of that layout. Returns the program's exit
// code, which is 1 if there is no object with this name.
int TraceCommand(const Options& options, std::string_view firstScene, std::ostream& out);

// Both functions return one line per child, last child first, in these formats:
std::string TraceTransform(const Object& parent);     // "name > position, angles, world scale"
std::string AllChildOutputs(const Object& parent);    // "name,position,angles,local scale", with parentheses removed from the name
