#include "game/tables/MyTableHelper.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/core/MyEncryption.h"

namespace
{
std::string Replaced(std::string text, std::string_view part, std::string_view by)
{
    for (size_t place = text.find(part); place != text.npos; place = text.find(part, place + by.size()))
        text.replace(place, part.size(), by);
    return text;
}

// Where the cell ends whose quotation mark stands at `start`; npos if none closes it. Inside, quotation marks come in pairs:
// if the last mark is missing, the latest pair is a mark and the end.
size_t ClosingQuote(std::string_view line, size_t start)
{
    size_t latestPair = line.npos;
    size_t place = start + 1;
    while (place < line.size())
    {
        if (line[place] != '"')
            ++place;
        else if (place + 1 < line.size() && line[place + 1] == '"')
        {
            if (place > start + 1)
                latestPair = place;
            place += 2;
        }
        else
            return place > start + 1 ? place : line.npos;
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
    size_t place = 0;
    while (place < line.size())
    {
        const size_t closing = line[place] == '"' ? ClosingQuote(line, place) : line.npos;
        const size_t end = closing == line.npos ? std::min(line.find_first_of(",\r\n", place), line.size()) : closing + 1;
        if (closing == line.npos)
            take(place, end);
        else
            take(place + 1, closing);

        const bool isAtLineEnd = end == place && line[end] != ',';
        const bool isAtComma = end < line.size() && line[end] == ',';
        place = end + (isAtLineEnd || isAtComma ? 1 : 0);
    }
    return cells;
}

std::vector<int> MyTableHelper::GetColumnIndexesMap(std::span<const std::string> columns, std::span<const Cell> columnHeader)
{
    std::unordered_map<std::string_view, int> places;
    for (int place = 0; const Cell& cell : columnHeader)
    {
        if (cell)
            places.emplace(*cell, place);    // the first of equal ones counts
        ++place;
    }

    std::vector<int> found;
    for (const std::string& column : columns)
    {
        const auto place = places.find(column);
        found.push_back(place == places.end() ? -1 : place->second);
        if (place == places.end())
            MyDebug::LogWarning("undefined column name: " + column);
    }
    for (const Cell& cell : columnHeader)
        if (cell && !cell->empty() && !cell->starts_with('#') && std::ranges::find(columns, *cell) == columns.end())
            MyDebug::LogWarning("nothing reads the column " + *cell);
    return found;
}
