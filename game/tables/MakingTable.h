#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

ENUM(MakingType, None, Deco, Customize, RewardItem)

struct MakingMaterialInfo
{
    std::string MaterialId;
    int MaterialCount = 0;

    FIELDS(MaterialId, MaterialCount)
};

// A recipe. Its id is that of the thing it makes.
struct MakingTableInfo
{
    std::string RecipeId;
    bool IsDefault = false;    // known from the start
    int MaterialGrade = 0;
    ::MakingType MakingType{};
    int MakingCategory = 0;
    int MaxMakingCount = 0;
    int MakingTime = 0;    // seconds
    Slots<MakingMaterialInfo, 5, SlotRule::Filled> MaterialList;
    Slots<RewardInfo, 1> RewardList;

    FIELDS(RecipeId, IsDefault, MaterialGrade, MakingType, MakingCategory, MaxMakingCount, MakingTime, MaterialList, RewardList)
};

class MakingTable : public Table<MakingTable, MakingTableInfo>
{
public:
    MakingTable() : Table("res_data_1034.txt") {}

    const std::vector<MakingTableInfo>& MakingTableInfoList() const { return Rows(); }

    bool HasMakingTableInfo(const std::string& recipeId) const { return Has(recipeId); }

    const MakingTableInfo& GetMakingTableInfo(const std::string& recipeId) const { return Find(recipeId); }
};
