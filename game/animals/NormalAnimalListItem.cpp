#include "game/animals/NormalAnimalListItem.h"

#include "engine/text/Texts.h"
#include "engine/ui/PumpingEffect.h"
#include "game/animals/PopupAnimalDetail.h"
#include "game/animals/PopupAnimalManager.h"
#include "game/rules/AnimalRules.h"
#include "game/tables/constants/AnimalConstants.h"
#include "game/ui/PopupManager.h"

LAYOUT(NormalAnimalListItem, tile, sky, animalSprite, nameLabel, levelLabel, countLabel, spawnCountLabel, bar, levelPivot, spawnCountPivot,
       noticeObj, OnButtonClick);

void NormalAnimalListItem::Init(const AnimalInfo& info)
{
    _info = info;
    const GotUIAnimalInfo kind = AnimalRules::RecordOf(info.AnimalId);
    const bool isMax = kind.Level >= AnimalConstants::Instance()->MaxAnimalLvUp;
    const int needed = AnimalRules::NextPieces(info);

    tile->colour = Colour::Of(isMax ? "full" : kind.IsOpen ? "row" : "locked");
    tile->edgeColour = Colour::Of(isMax ? "spendEdge" : kind.IsOpen ? "rowEdge" : "unavailable");
    sky->SetActive(kind.IsOpen);
    animalSprite->sprite = info.AnimalId + (kind.IsOpen ? "" : "_d");
    nameLabel->SetTerm("AnimalName/" + info.AnimalId);
    nameLabel->colour = Colour::Of(kind.IsOpen ? "ink" : "onLilac");
    levelPivot->SetActive(kind.IsOpen);
    levelLabel->SetTerm("UICommon/LBL_Level", kind.Level);
    spawnCountPivot->SetActive(kind.IsOpen);
    spawnCountLabel->SetText(Format("{0} / {1}", AnimalRules::PlacedCount(info.AnimalId), AnimalRules::MaxCount(info, kind.Level)));

    bar->Owner()->SetActive(!isMax);
    bar->value = std::min(static_cast<float>(kind.Count) / static_cast<float>(needed), 1.0f);
    countLabel->SetText(isMax ? Text("UICommon/BTN_Max") : Format("{0} / {1}", kind.Count, needed));
    countLabel->GetComponent<PumpingEffect>()->isDisable = !AnimalRules::CanLevelUp(info);
    noticeObj->SetActive(AnimalRules::CanDoSomething(info));
}

void NormalAnimalListItem::OnButtonClick()
{
    SoundManager::PlayButton();
    const Ref list = PopupAnimalManager::instance;
    PopupManager::instance->ShowPopup<PopupAnimalDetail>(_info)->WhenClosed(
        [list](bool)
        {
            if (list)
                list->UpdateUI();
        });
}
