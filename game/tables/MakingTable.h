#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// What a recipe makes: a decoration, a style for an object on the island, or another reward, such as hearts.
ENUM(MakingType, None, Deco, Customize, RewardItem)

struct MakingMaterialInfo
{
    std::string MaterialId;
    int MaterialCount = 0;

    FIELDS(MaterialId, MaterialCount)
};

// A crafting recipe.
struct MakingTableInfo
{
    std::string RecipeId;      // also the id of what the recipe makes, if that has one
    bool IsDefault = false;    // true if every player has the recipe from the start
    int MaterialGrade = 0;     // 1 to 4; a gathered material of type Recipe gives the player a random recipe of the same grade
    ::MakingType MakingType{};
    int MakingCategory = 0;    // 2 for costume items, 3 for animals, otherwise 1; only `./tool tables check` uses it
    int MaxMakingCount = 0;    // maximum number that the player can make; 0 for no limit
    int MakingTime = 0;        // seconds
    Slots<MakingMaterialInfo, 5, SlotRule::Filled> MaterialList;    // the materials that the recipe needs
    Slots<RewardInfo, 1> RewardList;                                // what the recipe makes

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
