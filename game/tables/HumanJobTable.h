#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Table.h"

// A level of somebody's job: what it gives and which materials it brings.
struct HumanJobTableInfo
{
    std::string HumanJobId;
    std::string HumanCharId;
    int Step = 0;
    int JobExp = 0;
    ::BuffInfo BuffInfo;
    std::vector<std::string> MaterialList;    // all that the job brings by now
    Slots<std::string, 3, SlotRule::Filled> NewMaterialList;
    std::string FirstOpenRecipeId;    // handed out before any other; "None" for none

    FIELDS(HumanJobId, HumanCharId, Step, JobExp, BuffInfo, NewMaterialList, FirstOpenRecipeId)
    static constexpr ColumnName ColumnNames[] = {{"NewMaterialList", "NewMaterialId"}};
};

class HumanJobTable : public Table<HumanJobTable, HumanJobTableInfo>
{
public:
    HumanJobTable() : Table("res_data_1037.txt", Keys::Repeated) {}

    const std::vector<HumanJobTableInfo>& HumanJobTableInfoList() const { return Rows(); }

    // Steps count from 1, by their order. Beyond the last one it stays; step 0 is the empty row.
    const HumanJobTableInfo& GetHumanJobTableInfo(const std::string& humanId, int step) const;

    const std::vector<HumanJobTableInfo>& GetHumanJobTableInfoList(const std::string& humanId) const { return _humans[humanId]; }

    std::vector<std::string> GetFirstOpenRecipeIdList(const std::string& humanId, int jobLevel) const;

    // The row that first brings a material; 0 for none, too.
    int FindIndexByMaterialId(const std::string& materialId) const;

protected:
    void OnLoaded() override;

private:
    Groups<std::string, HumanJobTableInfo> _humans;
    std::unordered_map<std::string, int> _materialRows;
};
