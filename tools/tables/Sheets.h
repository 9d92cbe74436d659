#pragma once

#include "engine/Std.h"

// "download", "rebuild" or "types", for all sheets or for those that are named. One such task at a time; what a failure leaves is whole.
// Returns what the program should.
int RunSheetTask(std::string_view task, const std::vector<std::string_view>& names);
