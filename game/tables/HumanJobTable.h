#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// A level of a character's job: its buff, and the materials that the character can gather. A character's rows must be consecutive, because
// each one adds to the materials of the row before.
struct HumanJobTableInfo
{
    std::string HumanJobId;
    std::string HumanCharId;
    int Step = 0;                                               // the job level, starting at 1
    int JobExp = 0;                                             // total experience needed to reach this level
    ::BuffInfo BuffInfo;                                        // added to the buffs of all earlier levels
    std::vector<std::string> MaterialList;                      // all materials that the character can gather at this level
    Slots<std::string, 3, SlotRule::Filled> NewMaterialList;    // materials that become available at this level
    std::string FirstOpenRecipeId;                              // a recipe that the character finds before any random ones, or "None"

    FIELDS(HumanJobId, HumanCharId, Step, JobExp, BuffInfo, NewMaterialList, FirstOpenRecipeId)
    static constexpr ColumnName ColumnNames[] = {{"NewMaterialList", "NewMaterialId"}};
};

class HumanJobTable : public Table<HumanJobTable, HumanJobTableInfo>
{
public:
    HumanJobTable() : Table("res_data_1037.txt", Keys::Repeated) {}

    const std::vector<HumanJobTableInfo>& HumanJobTableInfoList() const { return Rows(); }

    // Returns the character's row for a job level: the first row for level 1, the second for level 2, and so on. For a level above the
    // maximum, returns the last row; for level 0, an empty row.
    const HumanJobTableInfo& GetHumanJobTableInfo(const std::string& humanId, int step) const;

    const std::vector<HumanJobTableInfo>& GetHumanJobTableInfoList(const std::string& humanId) const { return _humans[humanId]; }

    // Returns the recipes from the FirstOpenRecipeId column of the character's rows, but no more than `jobLevel` of them.
    std::vector<std::string> GetFirstOpenRecipeIdList(const std::string& humanId, int jobLevel) const;

    // Returns the index of the row in which this material becomes available for the first time. For an unknown material, returns 0, so that
    // the result is still the index of a row.
    int FindIndexByMaterialId(const std::string& materialId) const;

protected:
    void OnLoaded() override;

private:
    Groups<std::string, HumanJobTableInfo> _humans;
    std::unordered_map<std::string, int> _materialRows;    // for each material, the index of the row in which it first appears
};
