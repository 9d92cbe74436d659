#include "game/animals/AnimalLevelUpListItem.h"

#include "engine/text/Texts.h"
#include "game/progression/PopupBuffInfo.h"
#include "game/rules/AnimalRules.h"

LAYOUT(AnimalLevelUpListItem, rewardLabel, maxCountUpObj);

void AnimalLevelUpListItem::Init(const AnimalInfo& info, int level)
{
    Show(level, AnimalRules::RecordOf(info.AnimalId).Level, PopupBuffInfo::EffectOf(AnimalRules::BuffOf(info, level)));

    const bool isRoomier = std::ranges::find(info.IncPopulationCountLv, level) != info.IncPopulationCountLv.end();
    maxCountUpObj->SetActive(isRoomier);
    rewardLabel->SetText(Text("UIMenu/Animal_AddAnimal", Text("AnimalName/" + info.AnimalId)));
}
