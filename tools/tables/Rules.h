#pragma once

#include "engine/Std.h"

// Returns a message for each rule that the loaded tables break, such as: AnimalTable, row 7 (Duck), PopulationCount "0": expected 1 or more
std::vector<std::string> BrokenRules();
