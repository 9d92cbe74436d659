#pragma once

#include "game/tables/Table.h"

// A star in the 2D drawing of a constellation, and the lines that connect it to earlier stars in the list.
struct UIStarInfo
{
    int Idx = 0;      // the star's number within its constellation, starting at 1
    int Pair = 0;     // Idx of an earlier star to draw a line to; -1 for no line
    int Pair2 = 0;    // like Pair, for a second line
    int Size = 0;     // 1 for a small star, 2 for a medium one, 3 for a large one

    FIELDS(Idx, Pair, Pair2, Size)
};

bool ParseCell(const TableCell& cell, UIStarInfo& star);    // reads Idx, Pair, Pair2 and Size from a cell such as "4,3,-1,2"

// The stars and lines in the 2D drawing of a constellation.
struct ConstellationsStarInfo
{
    std::string ConstellationsStarId;    // id of the constellation
    Slots<UIStarInfo, 25, SlotRule::Filled> ConstellationsLinkList;

    FIELDS(ConstellationsStarId, ConstellationsLinkList)
    static constexpr ColumnName ColumnNames[] = {{"ConstellationsStarId", "ConstellationsId"},
                                                 {"ConstellationsLinkList", "ConstellationsLink"}};
};

class ConstellationsStarTable : public Table<ConstellationsStarTable, ConstellationsStarInfo>
{
public:
    ConstellationsStarTable() : Table("res_data_1010.txt") {}

    const std::vector<ConstellationsStarInfo>& ConstellationsStarTableList() const { return Rows(); }

    const ConstellationsStarInfo& GetConstellationsStarInfo(const std::string& constellationsId) const { return Find(constellationsId); }
};
