#include "game/sky/ConstellationListItem.h"

#include "game/core/DateText.h"
#include "game/rules/MissionRules.h"
#include "game/sky/ConstellationRules.h"
#include "game/sky/PopupConstellationDesc.h"
#include "game/sky/PopupConstellationManager.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardAppearance.h"

LAYOUT(ConstellationListItem, OnConstellationButtonClick, OnShowConstellationButton, OnInfoButtonClick, OnOpenButtonClick);

void ConstellationListItem::Init(int idx)
{
    const std::vector<ConstellationsTableInfo>& constellations = ConstellationsTable::Instance()->ConstellationsTableListForUI();
    _info = constellations[idx];
    const std::string& id = _info.ConstellationsId;
    ShowName(id, id + "_Sign2");

    if (ConstellationRules::IsOpen(id))
    {
        const int level = ConstellationRules::LabLevel(id), count = ConstellationRules::LabCount(id);
        const bool isComplete = level >= count;
        bar->Owner()->SetActive(!isComplete);
        bar->value = static_cast<float>(level) / static_cast<float>(count);
        countLabel->Owner()->SetActive(!isComplete);
        countLabel->SetText(Format("{0} / {1}", level, count));
        descLabel->Owner()->SetActive(isComplete);
        descLabel->SetTerm("UIMenu/Constellations_Complete");
        showButton->SetActive(true);
        infoButton->SetActive(true);
        const bool isWanted = ConstellationRules::CanTakeStep(id) || MissionRules::IsCurrentMission(MissionType::ConstellationLab, id);
        noticeTicker->SetActive(isWanted && PopupConstellationManager::instance->IsManager);    // in photo mode, a tap doesn't open the lab
    }
    else if (ConstellationRules::Find(id) && PopupConstellationManager::instance->IsManager)
    {
        ShowPrice(_info.OpenUse, DateText::Days(_info.ConstellationDate));
        // High prices are abbreviated with letters, and 1b is more than 999a. Gemini's price is the first one where this can confuse
        // players, so a message explains it if they can't pay.
        if (id == "Gem" && openButtonObj->State() == PriceState::TooExpensive)
            openButtonObj->Show(_info.OpenUse, PriceState::Locked, Text("NoticeTicker/AlphabetConfusion"));
    }
    else if (ConstellationRules::Find(id))    // the player can pay for it, but not in photo mode
        ShowLocked(Text("UIMenu/Area_Waiting"));
    else
        ShowLocked(idx == 0 ? "" : RewardAppearance::GetLabLevelText(constellations[idx - 1].ConstellationsId, _info.UnLockCount));
}

void ConstellationListItem::OnConstellationButtonClick()
{
    if (!ConstellationRules::IsOpen(_info.ConstellationsId))
        return;
    SoundManager::PlayButton();
    if (PopupConstellationManager::instance->IsManager)
        PopupConstellationManager::instance->ShowLab(_info.ConstellationsId);
    else
        OnShowConstellationButton();
}

void ConstellationListItem::OnShowConstellationButton()
{
    PopupConstellationManager::instance->LookAtConstellation(_info.ConstellationsId);
}

void ConstellationListItem::OnInfoButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupConstellationDesc>(_info.ConstellationsId);
}

void ConstellationListItem::OnOpenButtonClick()
{
    PopupConstellationManager::instance->OpenConstellation(_info);
}
