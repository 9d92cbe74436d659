#pragma once

#include "game/devtools/Options.h"

// Plays 90 days of game time with random input, and prints each problem with the steps that led to it. "velume --restless 7" starts with
// random seed 7; a different seed gives different input. Returns the program's exit code, which is the number of crashes.
int RestlessCommand(const Options& options, std::ostream& out);
