#include "game/tables/MyTableHelper.h"
#include "game/tables/Tables.h"
#include "tools/tables/RuleKit.h"

#include <regex>

namespace
{
// Returns true for the columns that may have negative values: positions, and links between stars, where -1 means no link.
bool MayBeBelowZero(std::string_view column)
{
    return column == "spriteX" || column == "spriteY" || column.starts_with("ConstellationsLink");
}
}

// Checks that no price, amount or time is negative. The columns in MayBeBelowZero() are exceptions. Also rejects "" as a whole cell, which
// some programs write for an empty text.
void CheckAmounts()
{
    static const std::regex belowZero("(^|[, ])-[0-9.]");
    for (const ITableBase* table : Tables::All())
    {
        const auto cells = MyTableHelper::CsvToArrayArray(MyTableHelper::LoadDecryptedTable(table->Filename()).value_or(""));
        for (size_t row = 1; row < cells.size(); ++row)
            for (size_t column = 0; column < std::min(cells[row].size(), cells[0].size()); ++column)
            {
                const std::string name = cells[0][column].value_or(""), text = cells[row][column].value_or("");
                const Place place(MyDebug::NameOf(typeid(*table)), static_cast<int>(row) + 1, cells[row][0].value_or(""));
                place.Expect(MayBeBelowZero(name) || !std::regex_search(text, belowZero), name, "expected 0 or more");
                place.Expect(text != "\"", name, "expected a text or an empty cell: the game reads two quotation marks as one");
            }
    }
}
