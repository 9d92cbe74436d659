#pragma once

#include "game/devtools/Options.h"

// Saves a screenshot of a scene: "--shot FILE --scene scStars --size 720x1280". help.txt lists the other options. Without "--scene", the
// screenshot shows `firstScene`. Returns the program's exit code.
int ShotCommand(const Options& options, std::string_view firstScene);
