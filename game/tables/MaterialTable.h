#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

ENUM(MaterialType, None, Making, Recipe, Heart, Star)

// A material that the folk gather.
struct MaterialTableInfo
{
    std::string MaterialId;
    std::string HumanCharId;    // who brings it; "All" for everybody
    ::MaterialType MaterialType{};
    int MaterialGrade = 0;    // 1 to 5
    int MinMaterialGetCount = 0;
    int MaxMaterialGetCount = 0;
    int GetRate = 0;

    FIELDS(MaterialId, HumanCharId, MaterialType, MaterialGrade, MinMaterialGetCount, MaxMaterialGetCount, GetRate)
};

class MaterialTable : public Table<MaterialTable, MaterialTableInfo>
{
public:
    MaterialTable() : Table("res_data_1033.txt") {}

    const std::vector<MaterialTableInfo>& MaterialTableInfoList() const { return Rows(); }

    const std::vector<MaterialTableInfo>& CommonMaterialTableInfoList() const { return _common; }    // what everybody can gather

    const MaterialTableInfo& GetMaterialTableInfo(const std::string& materialId) const { return Find(materialId); }

protected:
    void OnLoaded() override;

private:
    std::vector<MaterialTableInfo> _common;
};
