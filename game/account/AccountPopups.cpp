#include "game/account/AccountPopups.h"

#include "engine/text/Texts.h"
#include "game/tables/HumanCharTable.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupDeleteUser, check1, check2, activeDeleteButton, inactiveDeleteButton, OnCheckButtonClick, OnDeleteButtonClick);
LAYOUT(PopupCredit, folkLabel, list);

void PopupDeleteUser::OnCheckButtonClick()
{
    SoundManager::PlayButton();
    const bool isSure = check1->isChecked && check2->isChecked;
    activeDeleteButton->SetActive(isSure);
    inactiveDeleteButton->SetActive(!isSure);
}

void PopupDeleteUser::OnDeleteButtonClick()
{
    SoundManager::PlayButton();
    Close(true);
}

void PopupCredit::Init()
{
    std::string names;
    for (const HumanCharInfo& human : HumanCharTable::Instance()->HumanCharTableList())
        names += (names.empty() ? "" : "\n") + Text("HumanCharName/" + human.HumanCharId);
    folkLabel->SetText(names);
    list->Reposition();
}
