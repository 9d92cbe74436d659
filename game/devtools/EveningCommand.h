#pragma once

#include "game/devtools/Options.h"

// Plays the first minutes of a new player, and tells when they meet something new, and how long they waited for it: "velume --evening 20".
// Returns what the program should: 1 when nothing was new for two minutes.
int EveningCommand(const Options& options, std::ostream& out);
