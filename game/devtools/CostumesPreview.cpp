#include "engine/render/Model.h"
#include "game/humans/MyHumanEquip.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/Tables.h"

// All costumes on five kinds of folk, one above the other, then what belongs to none. Six fit a picture; the next ones:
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
        for (size_t place = 0; place < ids.size(); ++place)
        {
            costumes.resize(std::max(costumes.size(), sets.size() + place + 1));
            costumes[sets.size() + place][type] = ids[place];
        }
    return costumes;
}
}

void CostumesPreview::OnStart()
{
    Tables::Initialize();
    constexpr std::array folk{"HumanCat1", "HumanFrog1", "HumanRabbit1", "HumanBear1", "HumanMonkey2"};
    float height = 0;
    for (const Pieces& pieces : Costumes())
    {
        for (size_t place = 0; place < folk.size(); ++place)
        {
            MyHumanEquip* equip = MyHumanEquip::CreateFigure(folk[place], Owner());
            equip->Owner()->SetPosition({(static_cast<float>(place) - 2) * 2.3f, height, 0});
            equip->Owner()->SetAngles({0, 180, 0});
            for (const auto& [type, id] : pieces)
                equip->SetEquip(type, id);
        }
        height += 3.6f;
    }
}
