#include "game/tables/MyTableManager.h"

#include "game/tables/MyTableHelper.h"

namespace
{
constexpr std::string_view WhiteSpace = " \t\r\n\v\f";

std::string Trimmed(const std::string& text)
{
    const size_t first = text.find_first_not_of(WhiteSpace);
    return first == text.npos ? std::string() : text.substr(first, text.find_last_not_of(WhiteSpace) - first + 1);
}

// Splits the text at line breaks: CR LF, LF CR, LF or CR.
std::vector<std::string> Lines(std::string_view text)
{
    std::vector<std::string> lines;
    while (true)
    {
        const size_t end = text.find_first_of("\r\n");
        lines.emplace_back(text.substr(0, end));
        if (end == text.npos)
            return lines;
        const bool isPair = end + 1 < text.size() && text[end + 1] != text[end] && (text[end + 1] == '\r' || text[end + 1] == '\n');
        text.remove_prefix(end + (isPair ? 2 : 1));
    }
}

// Returns only these columns of the line. Each cell is trimmed, and put in quotation marks if necessary.
std::string Kept(const std::string& line, const std::vector<size_t>& columns)
{
    const std::vector<std::string> cells = MyTableHelper::SplitCsvLine(line);
    std::string row;
    for (const size_t column : columns)
    {
        std::string cell = column < cells.size() ? cells[column] : "";
        if (cell.find_first_of(",\"") != cell.npos)
            cell = '"' + cell + '"';
        row += Trimmed(cell) + ',';
    }
    row.pop_back();
    return row;
}
}

bool MyTableManager::IsIgnoreColumn(std::string_view headerCell)
{
    return headerCell.find_first_not_of(WhiteSpace) == headerCell.npos || headerCell[0] == IGNORE_COLUMN_KEY;
}

std::string MyTableManager::CSVFileMinimizeFilter(std::string_view text)
{
    std::vector<std::string> lines = Lines(text);
    const std::vector<std::string> header = MyTableHelper::SplitCsvLine(lines[0]);
    std::vector<size_t> columns;
    for (size_t column = 0; column < header.size(); ++column)
        if (!IsIgnoreColumn(header[column]))
            columns.push_back(column);

    const bool isWhole = columns.size() == header.size();    // true if no column is ignored; all lines are then copied unchanged
    std::string result;
    bool isFirst = true;
    for (size_t line = 0; line < lines.size(); ++line)
    {
        if (lines[line].find("*****") != std::string::npos)
            continue;
        const std::string row = isWhole ? lines[line] : columns.empty() ? "" : Kept(lines[line], columns);
        if (isWhole || row.find_first_not_of(',') != row.npos)
            result += ((isWhole ? isFirst : line == 0) ? "" : "\n") + row;
        isFirst = false;
    }
    return result;
}
