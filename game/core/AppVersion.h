#pragma once

#include <string_view>

// Two to four numbers; the launching configuration tells which ones may still play.
constexpr std::string_view AppVersion = "1.0.0";
