#include "game/tables/HumanJobTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(HumanJobTable, HumanJobTableInfo);

const HumanJobTableInfo& HumanJobTable::GetHumanJobTableInfo(const std::string& humanId, int step) const
{
    const std::vector<HumanJobTableInfo>& steps = _humans[humanId];
    return step < 1 || steps.empty() ? Empty() : steps[std::min<size_t>(step, steps.size()) - 1];
}

std::vector<std::string> HumanJobTable::GetFirstOpenRecipeIdList(const std::string& humanId, int jobLevel) const
{
    std::vector<std::string> recipes;
    for (const HumanJobTableInfo& info : _humans[humanId])
        if (std::ssize(recipes) < jobLevel && info.FirstOpenRecipeId != "None")
            recipes.push_back(info.FirstOpenRecipeId);
    return recipes;
}

int HumanJobTable::FindIndexByMaterialId(const std::string& materialId) const
{
    const auto row = _materialRows.find(materialId);
    return row == _materialRows.end() ? 0 : row->second;
}

void HumanJobTable::OnLoaded()
{
    _materialRows.clear();
    for (size_t row = 0; row < _rows.size(); ++row)
    {
        HumanJobTableInfo& info = _rows[row];
        if (row > 0 && _rows[row - 1].HumanCharId == info.HumanCharId)
            info.MaterialList = _rows[row - 1].MaterialList;
        for (const std::string& material : info.NewMaterialList)
        {
            info.MaterialList.push_back(material);
            _materialRows.emplace(material, static_cast<int>(row));
        }
    }
    _humans.Make(_rows, &HumanJobTableInfo::HumanCharId);
}
