#pragma once

#include "engine/Std.h"

// Reduces a sheet written by the designers to the text that the game reads.
class MyTableManager
{
public:
    static constexpr char IGNORE_COLUMN_KEY = '#';    // columns whose names begin with this character are notes, which the game ignores

    static bool IsIgnoreColumn(std::string_view headerCell);    // also true for a column without a name

    // Removes ignored columns, and rows that contain "*****". If there are no ignored columns, copies the other rows unchanged; otherwise,
    // also removes empty rows.
    static std::string CSVFileMinimizeFilter(std::string_view text);
};
