#include "game/making/PopupInventory.h"

#include "game/making/MakingHelper.h"
#include "game/making/PopupMaterialDetail.h"
#include "game/rules/HumanRules.h"
#include "game/tables/HumanJobTable.h"
#include "game/tables/MaterialTable.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardAppearance.h"

LAYOUT(PopupInventory, wrapper, ShowGrades);
LAYOUT(InventoryListItem, gradeSprite, iconSprite, humanSprite, countLabel, jobLevelLabel, OnItemClick);

namespace
{
constexpr int UniqueGradeMinValue = 3;    // materials of this grade and above are rare
}

std::vector<InventoryItem> PopupInventory::Items(bool isRare)
{
    std::vector<InventoryItem> items;
    for (const MaterialTableInfo& info : MaterialTable::Instance()->MaterialTableInfoList())
    {
        if (info.HumanCharId == "All" || (info.MaterialGrade >= UniqueGradeMinValue) != isRare)
            continue;
        const HumanJobTable& jobs = *HumanJobTable::Instance();
        const int step = jobs.HumanJobTableInfoList()[jobs.FindIndexByMaterialId(info.MaterialId)].Step;
        const GotHumanInfo* human = HumanRules::Find(info.HumanCharId);
        const int count = MakingHelper::MaterialCount(info.MaterialId);
        items.push_back({.MaterialId = info.MaterialId,
                         .MaterialGrade = info.MaterialGrade,
                         .FromHumanCharId = info.HumanCharId,
                         .FromHumanJobLv = step,
                         .MaterialCount = count,
                         .IsOpen = count > 0 || (human && human->JobLv >= step)});
    }
    std::ranges::stable_sort(items, std::greater(), [](const InventoryItem& item) { return std::pair(item.IsOpen, item.MaterialCount); });
    return items;
}

void PopupInventory::ShowGrades(bool isRare)
{
    wrapper->Fill<InventoryListItem>(Items(isRare));
}

void InventoryListItem::Init(const InventoryItem& item)
{
    _item = item;
    Owner()->name = item.MaterialId;
    humanSprite->sprite = "mini_" + item.FromHumanCharId;
    iconSprite->sprite = item.MaterialId + "_n";
    iconSprite->colour = item.IsOpen ? Colour() : Colour::Of("#2929298A");    // locked materials appear as dark silhouettes
    gradeSprite->colour =
        item.IsOpen ? RewardAppearance::GetMaterialGradeColor(MaterialType::Making, item.MaterialGrade) : Colour::Of("locked");
    countLabel->SetText("X" + std::to_string(item.MaterialCount));
    countLabel->Owner()->SetActive(item.IsOpen);
    jobLevelLabel->SetTerm("UICommon/LBL_Level", item.FromHumanJobLv);
    jobLevelLabel->Owner()->SetActive(!item.IsOpen);
}

void InventoryListItem::OnItemClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupMaterialDetail>(_item.MaterialId, _item.MaterialCount);
}
