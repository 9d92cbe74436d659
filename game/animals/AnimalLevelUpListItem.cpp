#include "game/animals/AnimalLevelUpListItem.h"

#include "engine/text/Texts.h"
#include "game/progression/PopupBuffInfo.h"
#include "game/rules/AnimalRules.h"

LAYOUT(AnimalLevelUpListItem, bgSprite, levelLabel, descLabel, rewardLabel, maxCountUpObj, checkObj);

void AnimalLevelUpListItem::Init(const AnimalInfo& info, int level)
{
    const GotUIAnimalInfo* kind = AnimalRules::Find(info.AnimalId);
    const int reached = kind ? kind->Level : 0;
    const bool isCurrent = level == reached;
    levelLabel->SetText(Text("UICommon/LBL_Level") + std::to_string(level));
    levelLabel->colour = Colour::Of(isCurrent ? "title" : "quiet");
    descLabel->SetText(PopupBuffInfo::EffectOf(AnimalRules::BuffOf(info, level)));
    descLabel->colour = Colour::Of(isCurrent ? "ink" : "quiet");
    bgSprite->colour = Colour::Of(isCurrent ? "tileBlue" : "row");
    bgSprite->edgeColour = Colour::Of(isCurrent ? "lilac" : "rowEdge");
    checkObj->SetActive(level < reached);

    const bool isRoomier = std::ranges::find(info.IncPopulationCountLv, level) != info.IncPopulationCountLv.end();
    maxCountUpObj->SetActive(isRoomier);
    rewardLabel->SetText(Text("UIMenu/Animal_AddAnimal", Text("AnimalName/" + info.AnimalId)));
}
