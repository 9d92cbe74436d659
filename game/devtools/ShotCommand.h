#pragma once

#include "game/devtools/Options.h"

// Makes a picture of a scene as a player sees it: "--shot FILE --scene scStars --size 720x1280". help.txt tells what else can be said.
int ShotCommand(const Options& options, std::string_view firstScene);
