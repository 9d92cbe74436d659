#pragma once

#include "game/tables/Table.h"

// A star of a flat constellation and the one or two that lines join it to; -1 is none.
struct UIStarInfo
{
    int Idx = 0;
    int Pair = 0;
    int Pair2 = 0;
    int Size = 0;

    FIELDS(Idx, Pair, Pair2, Size)
};

bool ParseCell(const TableCell& cell, UIStarInfo& star);    // "3,4,-1,2"

// The lines of a constellation's flat picture.
struct ConstellationsStarInfo
{
    std::string ConstellationsStarId;    // of the constellation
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
