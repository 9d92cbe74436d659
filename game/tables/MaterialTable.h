#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// What the player gets when a character has gathered the material: the material itself (for crafting), a recipe, hearts or stars.
ENUM(MaterialType, None, Making, Recipe, Heart, Star)

// A material that characters gather.
struct MaterialTableInfo
{
    std::string MaterialId;
    std::string HumanCharId;    // the character who gathers the material, or "All"
    ::MaterialType MaterialType{};
    int MaterialGrade = 0;          // 1 to 5; materials of grade 3 or higher are rare
    int MinMaterialGetCount = 0;    // a character gathers a random amount of the material, from this minimum to MaxMaterialGetCount
    int MaxMaterialGetCount = 0;
    int GetRate = 0;    // not used

    FIELDS(MaterialId, HumanCharId, MaterialType, MaterialGrade, MinMaterialGetCount, MaxMaterialGetCount, GetRate)
};

class MaterialTable : public Table<MaterialTable, MaterialTableInfo>
{
public:
    MaterialTable() : Table("res_data_1033.txt") {}

    const std::vector<MaterialTableInfo>& MaterialTableInfoList() const { return Rows(); }

    const std::vector<MaterialTableInfo>& CommonMaterialTableInfoList() const { return _common; }    // materials that all characters gather

    const MaterialTableInfo& GetMaterialTableInfo(const std::string& materialId) const { return Find(materialId); }

protected:
    void OnLoaded() override;

private:
    std::vector<MaterialTableInfo> _common;
};
