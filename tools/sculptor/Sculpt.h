#pragma once

#include "tools/sculptor/Library.h"

// Returns the model that the game draws: the meshes of the body's surfaces, and its bones, lights and clips.
ModelData Sculpt(const Body& body);
