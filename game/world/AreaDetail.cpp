#include "game/world/AreaDetail.h"

#include "engine/text/Texts.h"
#include "engine/ui/Button.h"
#include "game/core/GameData.h"
#include "game/core/NumUtils.h"
#include "game/home/MainMenuManager.h"
#include "game/progression/TutorialGuide.h"
#include "game/services/MyAnalytics.h"
#include "game/ui/HoldToRepeat.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/world/AreaNews.h"
#include "game/world/AreaRules.h"
#include "game/world/PopupAreaManager.h"
#include "game/world/PopupAreaUpgradeInfo.h"

LAYOUT(AreaDetail, levelLabel, nameLabel, getValueLabel, addValueLabel, unLockDescLabel, levelUpValueLabel, disLevelUpValueLabel,
       disLevelUpDescLabel2, disLevelUpValueLabel2, opneValueLabel, disOpneValueLabel, areaSprite, content, tile, unLockPivot, lockPivot,
       levelPivot, upgradeInfoButton, upgradeButtonObj, disUpgradeButtonObj, disUpgradeButtonObj2, maxButtonObj, openButtonObj,
       disOpenButtonObj, spLevelDescLabel, levelUpEffObj, pumping, OnOpenButtonClick, OnUpgradeButtonClick, OnUpgradeInfoButtonClick);

void AreaDetail::UpdateUI(int idx)
{
    _index = idx;
    _info = AreaTable::Instance()->AreaTableList()[idx];
    const GotAreaInfo* got = AreaRules::Find(_info.AreaId);
    const bool isOpen = got && got->IsOpen;

    nameLabel->SetText(Format("{0} [8b83a8]/ {1}[-]", AreaRules::NameOf(_info.AreaId), Text("HumanCharName/" + _info.HumanCharId)));
    areaSprite->sprite = std::string(EnumName(_info.AreaId)) + (got ? "" : "_d");
    constexpr std::array<std::string_view, 5> tiles{"tileGreen", "tileOrange", "tileBlue", "tilePink", "tileCyan"};
    tile->colour = Colour::Of(tiles[idx % tiles.size()]);
    content->alpha = got ? 1 : 0.6f;
    for (const Ref<Object>& part : {levelPivot, unLockPivot, upgradeInfoButton})
        part->SetActive(isOpen);
    lockPivot->SetActive(!isOpen);
    if (isOpen)
        ShowOpen(got->Level);
    else
        ShowClosed(got != nullptr);
}

void AreaDetail::ShowOpen(int level)
{
    const double now = AreaRules::StarsPerCycle(_info, level), next = AreaRules::StarsPerCycle(_info, level + 1);
    levelLabel->SetText(Text("UICommon/LBL_Level") + std::to_string(level));
    getValueLabel->SetText(
        Format("{0} / {1} {2}", NumUtils::NumToString(now), static_cast<int>(AreaRules::CycleSeconds(_info)), Text("UICommon/Time2_sec")));
    addValueLabel->SetText("+" + NumUtils::NumToString(next - now));
    addValueLabel->Owner()->SetActive(level < _info.MaxLvUp);

    const double cost = AreaRules::LevelUpCost(_info, level);
    for (const Ref<Label>& label : {levelUpValueLabel, disLevelUpValueLabel, disLevelUpValueLabel2})
        label->SetText(NumUtils::NumToString(cost));

    const bool isSpecial = HomeBuffs::IsAreaSpLevelUp(level);    // the next level earns more than it should
    auto* button = upgradeButtonObj->GetComponent<Button>();
    button->colour = Colour::Of(isSpecial ? "title" : "go");
    button->edgeColour = Colour::Of(isSpecial ? "titleEdge" : "goEdge");
    spLevelDescLabel->SetActive(isSpecial);

    int neededLevel = 0;
    const bool isWaiting = !AreaRules::IsUpgradeHumanLevel(_info, level, neededLevel);
    disLevelUpDescLabel2->SetText(Text("UIMenu/Area_LvUpLimit", Text("HumanCharName/" + _info.HumanCharId), neededLevel));
    ShowButton(level >= _info.MaxLvUp                          ? maxButtonObj
               : isWaiting                                     ? disUpgradeButtonObj2
               : GameData::instance->SaveUserInfo.Star >= cost ? upgradeButtonObj
                                                               : disUpgradeButtonObj);
}

void AreaDetail::ShowClosed(bool isUnlocked)
{
    unLockDescLabel->SetText(isUnlocked ? Text("UIMenu/Area_Waiting")
                                        : Text("AreaName/" + _info.UnLockValue) + " " + Text("TypeDefine/AreaLv", _info.UnLockCount));
    for (const Ref<Label>& label : {opneValueLabel, disOpneValueLabel})
        label->SetText(NumUtils::NumToString(_info.OpenUse));
    ShowButton(isUnlocked && GameData::instance->SaveUserInfo.Heart >= _info.OpenUse ? openButtonObj : disOpenButtonObj);
}

void AreaDetail::ShowButton(const Ref<Object>& shown)
{
    for (const Ref<Object>& button :
         {upgradeButtonObj, disUpgradeButtonObj, disUpgradeButtonObj2, maxButtonObj, openButtonObj, disOpenButtonObj})
        button->SetActive(button == shown);
}

void AreaDetail::OnOpenButtonClick()
{
    if (!AreaRules::Open(_info))
        return;

    SoundManager::PlayButton();
    PopupAreaManager::instance->DestroyMe();    // so that one sees it grow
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
    if (!hold->IsRepeating())
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/AreaLevelUp");
    PopupAreaManager::instance->IsUpgradeArea = true;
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
    const Ref<Object> list = PopupAreaManager::instance->content;
    PopupManager::instance->HideMovePopupEx(list.Get());
    PopupManager::instance->ShowPopup<PopupAreaUpgradeInfo>(std::string(EnumName(_info.AreaId)),
                                                            [list](bool)
                                                            {
                                                                if (list)
                                                                    PopupManager::instance->ShowMovePopupEx(list.Get());
                                                            });
}

void AreaDetail::StartLevelUpEffNew()
{
    levelUpEffObj->Play();
    for (const Ref<WidgetTween>& pump : pumping)
        pump->Restart();
}
