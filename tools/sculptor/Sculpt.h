#pragma once

#include "tools/sculptor/Library.h"

// From a list of shapes to what the game draws.
ModelData Sculpt(const Body& body);
