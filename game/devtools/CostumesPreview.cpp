#include "engine/render/Model.h"
#include "game/humans/MyHumanEquip.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/Tables.h"

// Shows all costumes in the CostumesPreview scene, for screenshots. Each row has five characters in the same costume. The top rows show
// items that don't belong to any costume. A screenshot shows six rows. The second number of "--from" is the height of the camera: 10 shows
// the lowest six rows, 32 the next six, and so on.
// ./play --shot look.png --scene CostumesPreview --from "0 32 -20 0 0"
class CostumesPreview : public Component
{
protected:
    void OnStart() override;
};

LAYOUT(CostumesPreview);

namespace
{
using Pieces = std::map<HumanEquipType, std::string>;

// Returns the costume items for each row: first the complete costumes, then all other items, at most one of each type per row.
std::vector<Pieces> Costumes()
{
    std::map<int, Pieces> sets;
    std::map<HumanEquipType, std::vector<std::string>> others;
    for (const HumanEquipTableInfo& info : HumanEquipTable::Instance()->HumanEquipTableInfoList())
        if (info.SetNum > 0)
            sets[info.SetNum][info.EquipType] = info.HumanEquipId;
        else if (!info.IsInvisible)
            others[info.EquipType].push_back(info.HumanEquipId);

    std::vector<Pieces> costumes;
    for (const auto& [number, pieces] : sets)
        costumes.push_back(pieces);
    for (const auto& [type, ids] : others)
        for (size_t index = 0; index < ids.size(); ++index)
        {
            costumes.resize(std::max(costumes.size(), sets.size() + index + 1));
            costumes[sets.size() + index][type] = ids[index];
        }
    return costumes;
}
}

void CostumesPreview::OnStart()
{
    Tables::Initialize();
    constexpr std::array characters{"HumanCat1", "HumanFrog1", "HumanRabbit1", "HumanBear1", "HumanMonkey2"};
    float height = 0;
    for (const Pieces& pieces : Costumes())
    {
        for (size_t column = 0; column < characters.size(); ++column)
        {
            MyHumanEquip* equip = MyHumanEquip::CreateFigure(characters[column], Owner());
            equip->Owner()->SetPosition({(static_cast<float>(column) - 2) * 2.3f, height, 0});
            equip->Owner()->SetAngles({0, 180, 0});
            for (const auto& [type, id] : pieces)
                equip->SetEquip(type, id);
        }
        height += 3.6f;
    }
}
