#pragma once

#include "engine/Std.h"

// Returns the text of a sheet without the columns and rows that are only notes for people. Also removes the final line break, because the
// game would read another row after it.
std::string TableText(std::string_view sheet);

// Encrypts a sheet for the game: Achieve_1006.csv becomes FOLDER/res_data_1006.
void SealSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder);
