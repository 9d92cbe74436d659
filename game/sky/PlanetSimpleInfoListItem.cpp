#include "game/sky/PlanetSimpleInfoListItem.h"

#include "game/sky/ConstellationRules.h"
#include "game/sky/PlanetModel.h"
#include "game/sky/PopupConstellationDesc.h"
#include "game/sky/PopupConstellationManager.h"
#include "game/ui/SoundManager.h"

LAYOUT(PlanetSimpleInfoListItem, OnShowPlanetButton, OnWikiButtonClick, OnOpenButtonClick);

void PlanetSimpleInfoListItem::Init(int idx)
{
    _info = PlanetTable::Instance()->GetPlanetInfo(std::string(EnumName(static_cast<PlanetType>(idx))));
    const std::string& id = _info.PlanetId;
    ShowName(id, id);

    const GotPlanetInfo* got = ConstellationRules::FindPlanet(id);
    if (got && got->IsOpen)
    {
        descLabel->SetTerm("StarDesc/" + id);
        descLabel->Owner()->SetActive(true);
        showButton->SetActive(true);
        infoButton->SetActive(true);
    }
    else if (got && PopupConstellationManager::instance->IsManager)
        ShowPrice(_info.OpenUse, Text("StarDesc/" + id));
    else
        ShowLocked(Format("{0} {1}{2}", Text("StarName2/" + _info.UnLockValue), Text("UICommon/LBL_Level"), _info.UnLockCount));
}

void PlanetSimpleInfoListItem::OnShowPlanetButton()
{
    const GotPlanetInfo* got = ConstellationRules::FindPlanet(_info.PlanetId);
    if (got && got->IsOpen)
        PopupConstellationManager::instance->LookAtPlanet(_info.PlanetId);
}

void PlanetSimpleInfoListItem::OnWikiButtonClick()
{
    SoundManager::PlayButton();
    PopupConstellationDesc::OpenArticle(_info.PlanetId);
}

void PlanetSimpleInfoListItem::OnOpenButtonClick()
{
    PopupConstellationManager::instance->OpenPlanet(_info);
}
