#pragma once

#include "game/devtools/Options.h"

// Simulates a new player's first minutes: "velume --evening 20" plays for 20 minutes. Prints when each popup, button, area, animal and so
// on first appears. Returns the program's exit code: 1 if nothing new appeared for too long, otherwise 0. The limit is two minutes, or six
// if more than 20 minutes are simulated.
int EveningCommand(const Options& options, std::ostream& out);
