#include "game/tables/MyTableHelper.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/core/MyEncryption.h"

namespace
{
std::string Replaced(std::string text, std::string_view part, std::string_view by)
{
    for (size_t position = text.find(part); position != text.npos; position = text.find(part, position + by.size()))
        text.replace(position, part.size(), by);
    return text;
}

// Returns the position of the quotation mark that closes the cell opened at `start`, or npos if there is none or the cell is empty. Two
// quotation marks in a row are an escaped one, which is part of the text. If the cell contains such pairs but no single quotation mark, the
// last pair closes it.
size_t ClosingQuote(std::string_view line, size_t start)
{
    size_t latestPair = line.npos;
    size_t position = start + 1;
    while (position < line.size())
    {
        if (line[position] != '"')
            ++position;
        else if (position + 1 < line.size() && line[position + 1] == '"')
        {
            if (position > start + 1)
                latestPair = position;
            position += 2;
        }
        else
            return position > start + 1 ? position : line.npos;
    }
    return latestPair;
}
}

std::optional<std::string> MyTableHelper::LoadDecryptedTable(std::string filename)
{
    const std::optional<std::string> text = Content::Read("Tables/" + Replaced(std::move(filename), ".txt", ""));
    return text ? MyEncryption::DecryptAES(*text) : std::nullopt;
}

std::vector<std::vector<MyTableHelper::Cell>> MyTableHelper::CsvToArrayArray(std::string_view csvText)
{
    std::vector<std::vector<Cell>> rows;
    size_t width = 0;
    for (size_t start = 0; start <= csvText.size();)
    {
        const size_t end = std::min(csvText.find('\n', start), csvText.size());
        std::vector<Cell>& row = rows.emplace_back();
        for (std::string& cell : SplitCsvLine(csvText.substr(start, end - start)))
            row.emplace_back(Replaced(std::move(cell), "\"\"", "\""));
        width = std::max(width, row.size());
        start = end + 1;
    }
    for (std::vector<Cell>& row : rows)
        row.resize(width);
    return rows;
}

std::vector<std::string> MyTableHelper::SplitCsvLine(std::string_view line)
{
    std::vector<std::string> cells;
    const auto take = [&](size_t from, size_t to) { cells.emplace_back(line.substr(from, to - from)); };
    size_t position = 0;
    while (position < line.size())
    {
        const size_t closing = line[position] == '"' ? ClosingQuote(line, position) : line.npos;
        const size_t end = closing == line.npos ? std::min(line.find_first_of(",\r\n", position), line.size()) : closing + 1;
        if (closing == line.npos)
            take(position, end);
        else
            take(position + 1, closing);

        const bool isAtLineEnd = end == position && line[end] != ',';
        const bool isAtComma = end < line.size() && line[end] == ',';
        position = end + (isAtLineEnd || isAtComma ? 1 : 0);
    }
    return cells;
}

std::vector<int> MyTableHelper::GetColumnIndexesMap(std::span<const std::string> columns, std::span<const Cell> columnHeader)
{
    std::unordered_map<std::string_view, int> indexes;
    for (int index = 0; const Cell& cell : columnHeader)
    {
        if (cell)
            indexes.emplace(*cell, index);    // if two columns have the same name, only the first one is read
        ++index;
    }

    std::vector<int> found;
    for (const std::string& column : columns)
    {
        const auto index = indexes.find(column);
        found.push_back(index == indexes.end() ? -1 : index->second);
        if (index == indexes.end())
            MyDebug::LogWarning("undefined column name: " + column);
    }
    for (const Cell& cell : columnHeader)
        if (cell && !cell->empty() && !cell->starts_with('#') && std::ranges::find(columns, *cell) == columns.end())
            MyDebug::LogWarning("the game doesn't read the column " + *cell + "; a column for notes has a name that begins with #");
    return found;
}
