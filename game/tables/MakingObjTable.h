#pragma once

#include "game/tables/MakingTable.h"

// A decoration that the player can craft.
struct MakingObjTableInfo
{
    std::string MakingObjId;
    ::MakingType MakingType{};      // not used
    int MakingCategory = 0;         // not used
    Slots<BuffInfo, 1> BuffList;    // a single buff, added for each copy of the decoration on the island

    FIELDS(MakingObjId, MakingType, MakingCategory, BuffList)
};

class MakingObjTable : public Table<MakingObjTable, MakingObjTableInfo>
{
public:
    MakingObjTable() : Table("res_data_1035.txt") {}

    const std::vector<MakingObjTableInfo>& MakingObjTableInfoList() const { return Rows(); }

    const MakingObjTableInfo& GetMakingObjTableInfo(const std::string& makingObjId) const { return Find(makingObjId); }
};
