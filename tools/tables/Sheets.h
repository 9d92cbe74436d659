#pragma once

#include "engine/Std.h"

// The sheets that the settings name, or those of them that are asked for by name. One such task at a time; what a failure leaves is whole.
//     download    into content/tables, and sealed for the game
//     rebuild     seals content/tables again
//     types       writes their definitions into the build's folder
// Returns what the program should.
int RunSheetTask(std::string_view task, const std::vector<std::string_view>& names);
