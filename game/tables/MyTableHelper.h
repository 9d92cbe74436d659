#pragma once

#include "engine/Std.h"

// Reads the text of a definition table: comma-separated cells, a header that names the columns, a row a line.
class MyTableHelper
{
public:
    using Cell = std::optional<std::string>;    // a row may have fewer cells than the widest one

    // The plain text of a table file; none if it is missing or damaged.
    static std::optional<std::string> LoadDecryptedTable(std::string filename);

    static std::vector<std::vector<Cell>> CsvToArrayArray(std::string_view csvText);

    // A quoted cell may hold commas; quotation marks inside it are still doubled. Blanks belong to the cell.
    static std::vector<std::string> SplitCsvLine(std::string_view line);

    // Where each of the columns stands in the header, -1 for one that is missing; that is logged.
    static std::vector<int> GetColumnIndexesMap(std::span<const std::string> columns, std::span<const Cell> columnHeader);
};
