#pragma once

#include "game/tables/MakingTable.h"

// A crafted decoration. Its buff counts for each placed copy.
struct MakingObjTableInfo
{
    std::string MakingObjId;
    ::MakingType MakingType{};
    int MakingCategory = 0;
    Slots<BuffInfo, 1> BuffList;

    FIELDS(MakingObjId, MakingType, MakingCategory, BuffList)
};

class MakingObjTable : public Table<MakingObjTable, MakingObjTableInfo>
{
public:
    MakingObjTable() : Table("res_data_1035.txt") {}

    const std::vector<MakingObjTableInfo>& MakingObjTableInfoList() const { return Rows(); }

    const MakingObjTableInfo& GetMakingObjTableInfo(const std::string& makingObjId) const { return Find(makingObjId); }
};
