#include "game/tables/ConstellationsStarTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(ConstellationsStarTable, ConstellationsStarInfo);

bool ParseCell(const TableCell& cell, UIStarInfo& star)
{
    std::vector<std::string> parts;
    ParseCell(cell, parts);
    if (parts.size() < 4)
        return false;

    bool isRead = true;
    for (size_t place = 0; int* value : {&star.Idx, &star.Pair, &star.Pair2, &star.Size})
        isRead = ParseCell({&parts[place++], cell.row}, *value) && isRead;
    return isRead;
}
