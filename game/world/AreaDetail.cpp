#include "game/world/AreaDetail.h"

#include "engine/text/Texts.h"
#include "game/core/GameData.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/AreaRules.h"
#include "game/rules/BuffRules.h"
#include "game/services/MyAnalytics.h"
#include "game/ui/HoldToRepeat.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardAppearance.h"
#include "game/world/AreaNews.h"
#include "game/world/PopupAreaManager.h"
#include "game/world/PopupAreaUpgradeInfo.h"

LAYOUT(AreaDetail, ownerLabel, upgradeInfoButton, openButtonObj, OnOpenButtonClick, OnUpgradeButtonClick, OnUpgradeInfoButtonClick);

void AreaDetail::UpdateUI(int idx)
{
    _info = AreaTable::Instance()->AreaTableList()[idx];
    const GotAreaInfo* got = AreaRules::Find(_info.AreaId);
    const bool isOpen = got && got->IsOpen;

    nameLabel->SetText(AreaRules::NameOf(_info.AreaId));
    ownerLabel->SetTerm("HumanCharName/" + _info.HumanCharId);
    ShowPicture(std::string(EnumName(_info.AreaId)), got);
    constexpr std::array<std::string_view, 5> tiles{"tileGreen", "tileOrange", "tileBlue", "tilePink", "tileCyan"};
    tile->colour = Colour::Of(tiles[idx % tiles.size()]);
    upgradeInfoButton->SetActive(isOpen);
    openButtonObj->Owner()->SetActive(!isOpen);
    if (isOpen)
        ShowOpen(got->Level);
    else
        ShowClosed(got != nullptr);
}

void AreaDetail::ShowOpen(int level)
{
    ShowLevel(level, {AreaRules::StarsPerCycle(_info, level), AreaRules::StarsPerCycle(_info, level + 1), AreaRules::CycleSeconds(_info)});
    addValueLabel->Owner()->SetActive(level < _info.MaxLvUp);

    const double cost = AreaRules::LevelUpCost(_info, level);
    int neededLevel = 0;
    upgradeButtonObj->isBonus = BuffRules::IsAreaSpLevelUp(level);    // the next level gives extra income
    if (level >= _info.MaxLvUp)
        upgradeButtonObj->Show(cost, PriceState::Max);
    else if (!AreaRules::IsUpgradeHumanLevel(_info, level, neededLevel))
        upgradeButtonObj->Show(cost, PriceState::Waiting, AreaRules::NeededLevelText(_info, neededLevel),
                               Text("UIMenu/Area_LvUpLimit", Text("HumanCharName/" + _info.HumanCharId), neededLevel));
    else
        upgradeButtonObj->Show(cost);
}

void AreaDetail::ShowClosed(bool isUnlocked)
{
    const std::string reason = isUnlocked ? Text("UIMenu/Area_Waiting")
                                          : RewardAppearance::GetUnlockDesc(UnLockType::AreaLv, _info.UnLockValue, _info.UnLockCount, true);
    ShowLocked(reason);
    openButtonObj->Show(_info.OpenUse,
                        !isUnlocked                 ? PriceState::Locked
                        : AreaRules::CanOpen(_info) ? PriceState::Payable
                                                    : PriceState::TooExpensive,
                        reason);
}

void AreaDetail::OnOpenButtonClick()
{
    if (!AreaRules::Open(_info))
        return;

    SoundManager::PlayButton();
    PopupAreaManager::instance->DestroyMe();    // so that the player sees the new land appear
    AreaNews::ShowOpened(_info);
    MyAnalytics::GardenUpgrade(EnumName(_info.AreaId), 1);
}

void AreaDetail::OnUpgradeButtonClick()
{
    auto* hold = upgradeButtonObj->GetComponent<HoldToRepeat>();
    if (!AreaRules::LevelUp(_info))
    {
        hold->Stop();
        return;
    }

    SoundManager::Play(UISoundType::sfx_upgrade);
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/AreaLevelUp");
    PopupAreaManager::instance->UpdateUI();
    StartLevelUpEffNew();
    TutorialGuide::Reached(TutorialMoment::AreaLevelledUp);
    const int level = AreaRules::Find(_info.AreaId)->Level;
    MyAnalytics::GardenUpgrade(EnumName(_info.AreaId), level);
    if (AreaTable::Instance()->IsUpgradeLevel(_info.AreaId, level))
        PopupAreaManager::instance->DestroyMe();
    AreaNews::ShowLevelUp(_info);
    GameData::instance->SaveCurrentSaveUserInfo(false);
}

void AreaDetail::OnUpgradeInfoButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupAreaUpgradeInfo>(std::string(EnumName(_info.AreaId)));
}
