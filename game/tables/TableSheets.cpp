#include "game/tables/TableSheets.h"

#include "engine/base/MyDebug.h"
#include "engine/base/Settings.h"
#include "engine/storage/File.h"
#include "game/tables/Tables.h"

#include <sstream>

std::vector<SheetInfo> TableSheets::Read(std::string_view setting)
{
    std::vector<SheetInfo> sheets;
    std::istringstream list(Settings::Get(setting));
    for (std::string entry; std::getline(list, entry, ',');)
    {
        SheetInfo sheet;
        std::istringstream(entry) >> sheet.Name >> sheet.Filename >> sheet.DownloadLink;
        if (IsTableFile(sheet.Filename))
            sheets.push_back(std::move(sheet));
        else
            MyDebug::LogError("> TableSheets: " + std::string(setting) + ", sheet \"" + sheet.Name +
                              "\": expected a filename such as res_data_1019.txt, found \"" + sheet.Filename + "\"");
    }
    return sheets;
}

std::vector<SheetInfo> TableSheets::TableDownloadInfoList()
{
    return Read("tables.sheets");
}

std::vector<SheetInfo> TableSheets::ToScriptTableDownloadInfoList()
{
    return Read("tables.typeSheets");
}

bool TableSheets::IsTableFile(std::string_view filename)
{
    constexpr std::string_view start = "res_data_", end = ".txt";
    if (filename.size() != start.size() + 4 + end.size() || !filename.starts_with(start) || !filename.ends_with(end))
        return false;
    return std::ranges::all_of(filename.substr(start.size(), 4), [](char digit) { return digit >= '0' && digit <= '9'; });
}

ITableBase* TableSheets::GetTableInstance(std::string_view filename)
{
    const auto found = std::ranges::find(Tables::All(), filename, &ITableBase::Filename);
    return found == Tables::All().end() ? nullptr : *found;
}

HttpRequest TableSheets::RequestFor(const SheetInfo& sheet)
{
    return {.address = sheet.DownloadLink, .followsRedirects = true};
}

bool TableSheets::IsThere(const HttpReply& reply)
{
    const size_t start = reply.body.find_first_not_of(" \r\n");
    const bool isPage = start != reply.body.npos && reply.body[start] == '<';    // such as a page for signing in
    return reply.isSuccess && reply.status < 300 && !isPage && SplitCsvFile(reply.body).size() > 1;
}

std::vector<std::vector<std::string>> TableSheets::SplitCsvFile(std::string_view text)
{
    std::vector<std::vector<std::string>> rows;
    bool isQuoted = false, isNewRow = true;
    for (size_t i = 0; i < text.size(); ++i)
    {
        if (std::exchange(isNewRow, false))
            rows.push_back({""});
        std::string& cell = rows.back().back();
        const char letter = text[i];
        if (letter == '"' && isQuoted && text.substr(i + 1).starts_with('"'))
            cell += text[++i];
        else if (letter == '"')
            isQuoted = !isQuoted;
        else if (isQuoted)
            cell += letter;
        else if (letter == ',')
            rows.back().emplace_back();
        else if (letter == '\n')
            isNewRow = true;
        else if (letter != '\r')
            cell += letter;
    }
    return rows;
}

std::optional<std::string> TableSheets::FindMultilineCell(std::string_view text)
{
    const std::vector<std::vector<std::string>> rows = SplitCsvFile(text);
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t column = 0; column < rows[row].size(); ++column)
            if (rows[row][column].find_first_of("\r\n") != std::string::npos)
                return "row " + std::to_string(row + 1) + ", column " +
                       (column < rows[0].size() && row > 0 ? rows[0][column] : std::to_string(column + 1));
    return {};
}

void TableSheets::SaveToTxt(std::string_view text, const std::filesystem::path& path)
{
    std::filesystem::create_directories(path.parent_path());
    WriteFile(path, text);
}

std::string TableSheets::DefineTableToScript(std::string_view csv)
{
    const std::vector<std::vector<std::string>> rows = SplitCsvFile(csv);
    if (rows.empty())
        throw std::runtime_error("Invalid csv file");

    std::string result = "// Copy what you need to where the types are defined.\n\n";
    const auto typeColumn = std::ranges::find(rows[0], "Type");
    if (typeColumn == rows[0].end())
    {
        MyDebug::LogWarning("\"Type\" column not found");
        return result;
    }
    const size_t column = typeColumn - rows[0].begin();
    for (const std::vector<std::string>& row : rows | std::views::drop(1))
    {
        std::string type = column < row.size() ? row[column] : "";
        for (size_t end = type.find("\r\n"); end != type.npos; end = type.find("\r\n"))
            type.erase(end, 1);
        if (!type.empty())
            result += "// If this is a record, list its fields in FIELDS.\n" + type + "\n\n";
    }
    result += "\n// ================================================= \n\n";
    MyDebug::Log(result);
    return result;
}
