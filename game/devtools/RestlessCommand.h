#pragma once

#include "game/devtools/Options.h"

// Plays like a child that was handed the phone, and tells what went wrong and what it had done before.
int RestlessCommand(const Options& options, std::ostream& out);
