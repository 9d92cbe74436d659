#pragma once

#include "engine/Std.h"

std::string ReadFile(const std::filesystem::path& path);

// Makes Achieve_1006.csv the game's sealed FOLDER/res_data_1006.
void SealSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder);
