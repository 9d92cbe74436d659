#pragma once

#include "engine/Std.h"

// How a sheet that a designer edits becomes the text that the game reads.
class MyTableManager
{
public:
    static constexpr char IGNORE_COLUMN_KEY = '#';    // a column whose header begins with it is only for people

    static bool IsIgnoreColumn(std::string_view headerCell);

    // Leaves out ignored columns, empty rows, and rows marked with "*****".
    static std::string CSVFileMinimizeFilter(std::string_view text);
};
