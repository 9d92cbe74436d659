#include "game/tables/ConstellationsStarTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(ConstellationsStarTable, ConstellationsStarInfo);

bool ParseCell(const TableCell& cell, UIStarInfo& star)
{
    std::vector<std::string> parts;
    ParseCell(cell, parts);
    bool isRead = parts.size() >= 4;
    for (size_t place = 0; int* value : {&star.Idx, &star.Pair, &star.Pair2, &star.Size})
        isRead = isRead && ParseCell({&parts[place++], cell.row}, *value);
    return isRead || cell.Expect("four whole numbers with commas between them");
}
