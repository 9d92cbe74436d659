#pragma once

#include "engine/Std.h"

// Reads the text of a definition table: a header with the column names, then one row per line. The cells are separated by commas.
class MyTableHelper
{
public:
    using Cell = std::optional<std::string>;    // nullopt if the row ends before this column

    // Returns the decrypted text of a table file such as "res_data_1002.txt", or nullopt if the file is missing or damaged.
    static std::optional<std::string> LoadDecryptedTable(std::string filename);

    // Returns the cells of all rows. Short rows are padded with nullopt. Escaped quotation marks ("") are unescaped. A line break at the
    // end of the text adds an empty row.
    static std::vector<std::vector<Cell>> CsvToArrayArray(std::string_view csvText);

    // Splits a line into cells. A cell in quotation marks may contain commas. Spaces are kept, and escaped quotation marks ("") stay
    // escaped. An empty cell at the end of the line is left out. A cell that is written as "" isn't read as an empty text, but as two
    // quotation marks.
    static std::vector<std::string> SplitCsvLine(std::string_view line);

    // Returns the index of each of these columns in the header, or -1 for a missing one. Logs a warning for each missing column. Also logs
    // a warning for each column in the header that isn't in `columns`, unless its name begins with #, which marks notes.
    static std::vector<int> GetColumnIndexesMap(std::span<const std::string> columns, std::span<const Cell> columnHeader);
};
