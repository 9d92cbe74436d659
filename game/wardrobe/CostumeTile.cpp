#include "game/wardrobe/CostumeTile.h"

#include "engine/text/Texts.h"
#include "game/rules/CostumeRules.h"
#include "game/tables/constants/CostumeConstants.h"
#include "game/ui/RewardAppearance.h"

LAYOUT(CostumeTile, bgSprite, equipSprite, useHumanSprite, levelLabel, countLabel, bar, levelPivot, noticeObj);

void CostumeTile::Init(const HumanEquipTableInfo& info)
{
    _info = info;
    const GotHumanEquipInfo* owned = CostumeRules::Find(info.HumanEquipId);
    const int level = CostumeRules::Level(info), count = owned ? owned->Count : 0, needed = CostumeRules::NextPieces(info);
    const bool isOpen = level > 0, isMax = level >= CostumeConstants::Instance()->MaxEquipLvUp;

    equipSprite->sprite = info.HumanEquipId + "_n";
    equipSprite->colour = isOpen ? Colour() : Colour::Of("#1f1f1f98");    // shows a locked item as a silhouette
    bgSprite->colour = isOpen ? RewardAppearance::GetEquipGradeColor(RewardAppearance::GetEquipGrade(level)) : Colour::Of("locked");
    bgSprite->edgeColour = Colour::Of(isOpen ? "rowEdge" : "unavailable");
    levelPivot->SetActive(isOpen);
    levelLabel->SetTerm("UICommon/LBL_Level", level);
    noticeObj->SetActive(CostumeRules::CanLevelUp(info));

    bar->Owner()->SetActive(!isMax);
    bar->value = std::min(static_cast<float>(count) / static_cast<float>(needed), 1.0f);
    countLabel->SetText(isMax ? Text("UICommon/BTN_Max") : Format("{0} / {1}", count, needed));
    const bool isWorn = owned && owned->HumanId != "None";
    useHumanSprite->Owner()->SetActive(isWorn);
    if (isWorn)
        useHumanSprite->sprite = "mini_" + owned->HumanId;
}
