#pragma once

#include <string_view>

// The version of this game: two to four numbers, separated by dots. LaunchingConfig has the latest version, and says whether players with
// an older one must update.
constexpr std::string_view AppVersion = "1.0.0";
