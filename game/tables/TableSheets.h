#pragma once

#include "engine/network/Http.h"
#include "game/tables/ITableBase.h"

// A definition table that the designers edit in a shared online spreadsheet.
struct SheetInfo
{
    std::string Name;        // such as "Common"
    std::string Filename;    // the file that the game reads, such as "res_data_1019.txt"
    std::string DownloadLink;
};

// Lists, checks and saves the online sheets. `./tool tables` and the developers' popup PopupUpdateTable download them.
class TableSheets
{
public:
    // These functions return the sheets listed in content/settings. An entry without a valid filename is logged and left out.
    static std::vector<SheetInfo> TableDownloadInfoList();            // from the setting tables.sheets
    static std::vector<SheetInfo> ToScriptTableDownloadInfoList();    // from tables.typeSheets; these contain C++ definitions

    // Returns true for a name such as "res_data_1019.txt". Check this before building a path from a name in the settings.
    static bool IsTableFile(std::string_view filename);

    static ITableBase* GetTableInstance(std::string_view filename);    // the table that reads this file, or nullptr

    static HttpRequest RequestFor(const SheetInfo& sheet);
    static bool IsThere(const HttpReply& reply);    // false if the download failed, or is a web page or a sheet without rows

    // Splits CSV text into rows of cells. Quoted cells may contain commas, escaped quotation marks ("") and line breaks.
    static std::vector<std::vector<std::string>> SplitCsvFile(std::string_view text);

    // Returns where the first cell with a line break is, such as "row 3, column Value", or nullopt if there is no such cell. The game can't
    // read a sheet with a line break in a cell, because it expects one row per line.
    static std::optional<std::string> FindMultilineCell(std::string_view text);

    // Creates any missing folders, then writes the file atomically.
    static void SaveToTxt(std::string_view text, const std::filesystem::path& path);

    // Some sheets have a "Type" column with C++ definitions. Returns those definitions as a single string, for a programmer to copy into
    // the code.
    static std::string DefineTableToScript(std::string_view csv);

private:
    // Reads a list such as "Common res_data_1019.txt https://…, Animal res_data_1002.txt https://…" from the settings. Links can't contain
    // commas.
    static std::vector<SheetInfo> Read(std::string_view setting);
};
