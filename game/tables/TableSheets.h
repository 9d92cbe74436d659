#pragma once

#include "engine/network/Http.h"
#include "game/tables/ITableBase.h"

// A table that designers edit together, in a sheet on the web.
struct SheetInfo
{
    std::string Name;
    std::string Filename;    // of the sealed table: "res_data_1019.txt"
    std::string DownloadLink;
};

// Brings such sheets here, for "./tool tables" and for the workshop's update on a phone.
class TableSheets
{
public:
    // From the settings; what is no name of a table is left out.
    static std::vector<SheetInfo> TableDownloadInfoList();
    static std::vector<SheetInfo> ToScriptTableDownloadInfoList();    // with definitions of types

    static bool IsTableFile(std::string_view filename);    // it becomes a path

    static ITableBase* GetTableInstance(std::string_view filename);    // the one that reads it; nothing for another name

    static HttpRequest RequestFor(const SheetInfo& sheet);
    static bool IsThere(const HttpReply& reply);    // it came, and it isn't empty

    // Cells may hold commas, doubled quotation marks and line breaks.
    static std::vector<std::vector<std::string>> SplitCsvFile(std::string_view text);

    // Names the cell with a line break that would tear its row in two; nothing for a sheet that the game can read.
    static std::optional<std::string> FindMultilineCell(std::string_view text);

    // As a whole or not at all
    static void SaveToTxt(std::string_view text, const std::filesystem::path& path);

    // The definitions in the column "Type", one below the other, for a person to copy from.
    static std::string DefineTableToScript(std::string_view csv);

private:
    static std::vector<SheetInfo> Read(std::string_view setting);
};
