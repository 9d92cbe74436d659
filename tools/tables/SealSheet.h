#pragma once

#include "engine/Std.h"

// What the game reads of a sheet: it takes the text to its last character, so it may not end with a line end.
std::string TableText(std::string_view sheet);

// Makes Achieve_1006.csv the game's sealed FOLDER/res_data_1006.
void SealSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder);
