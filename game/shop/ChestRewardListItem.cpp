#include "game/shop/ChestRewardListItem.h"

#include "engine/text/Texts.h"
#include "game/core/MyUtils.h"
#include "game/core/RewardType.h"
#include "game/rules/AnimalRules.h"
#include "game/rules/CostumeRules.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/constants/AnimalConstants.h"
#include "game/tables/constants/CostumeConstants.h"
#include "game/ui/RewardAppearance.h"

LAYOUT(ChestRewardListItem, namePivot, rewardBg, picture, nameLabel, countLabel, levelLabel, barCountLabel, descLabel, levelPivot, barPivot,
       bar);

void ChestRewardListItem::Init(const RewardInfo& info, bool isNew)
{
    const std::string id = info.RewardValue;
    const bool isCostume = info.RewardType == RewardType::HumanEquipId, isAnimal = info.RewardType == RewardType::AnimalId;
    picture->Init(info);
    nameLabel->SetText(RewardAppearance::GetRewardName(info));
    countLabel->SetText("X" + (isCostume || isAnimal ? std::to_string(info.RewardCount) : id));
    rewardBg->colour = Colour::Of("#e4f0f6");
    for (const Ref<Object>& part : {levelPivot, barPivot, Ref<Object>(descLabel->Owner())})
        part->SetActive(false);

    if (const GotHumanEquipInfo* piece = isCostume ? CostumeRules::Find(id) : nullptr)
    {
        const HumanEquipTableInfo& costume = HumanEquipTable::Instance()->GetEquipInfo(id);
        const int level = CostumeRules::Level(costume);
        rewardBg->colour = RewardAppearance::GetEquipGradeColor(RewardAppearance::GetEquipGrade(level));
        ShowOwned({level, CostumeConstants::Instance()->MaxEquipLvUp, piece->Count, CostumeRules::NextPieces(costume)}, isNew);
    }
    if (const GotUIAnimalInfo* kind = isAnimal ? AnimalRules::Find(id) : nullptr)
        ShowOwned({kind->IsOpen ? kind->Level : 0, AnimalConstants::Instance()->MaxAnimalLvUp, kind->Count,
                   AnimalRules::NextPieces(AnimalTable::Instance()->GetAnimalInfo(id))},
                  isNew);
    namePivot->SetLocalPosition({0, barPivot->IsActive() ? 76 : 4, 0});
}

void ChestRewardListItem::ShowOwned(const Owned& owned, bool isNew)
{
    const bool isOpen = owned.level > 0, isMax = owned.level >= owned.maxLevel, canGrow = isOpen && !isMax && owned.count >= owned.needed;
    levelPivot->SetActive(isOpen);
    levelLabel->SetTerm("UICommon/LBL_Level", owned.level);
    barPivot->SetActive(!isMax);
    bar->value = std::min(static_cast<float>(owned.count) / static_cast<float>(owned.needed), 1.0f);
    barCountLabel->SetText(Format("{0} / {1}", owned.count, owned.needed));
    descLabel->Owner()->SetActive(isNew || canGrow);
    descLabel->SetText(!isNew   ? Text("UIMenu/Shop_LvUp")
                       : isOpen ? Text("UIMenu/Shop_New")
                                : Text("UIMenu/Shop_NeedCard", owned.needed - owned.count));
}
