#include "game/humans/HumanDetail.h"

#include "engine/text/Texts.h"
#include "engine/ui/Button.h"
#include "game/core/GameData.h"
#include "game/core/NumUtils.h"
#include "game/home/MainMenuManager.h"
#include "game/humans/HumanRules.h"
#include "game/progression/TutorialGuide.h"
#include "game/services/MyAnalytics.h"
#include "game/ui/HoldToRepeat.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/SoundManager.h"

LAYOUT(HumanDetail, levelLabel, nameLabel, getValueLabel, addValueLabel, unlockDescLabel, levelUpValueLabel, disLevelUpValueLabel,
       humanSprite, content, unlockPivot, lockPivot, levelPivot, upgradeButtonObj, disUpgradeButtonObj, maxButtonObj, spLevelUpDescLabel,
       levelUpEffObj, pumping, OnUpgradeButtonClick);

void HumanDetail::UpdateUI(int idx)
{
    _index = idx;
    _areaInfo = AreaTable::Instance()->AreaTableList()[idx];
    _info = HumanCharTable::Instance()->GetHumanCharInfo(_areaInfo.HumanCharId);
    const bool isHere = HumanRules::IsAvailable(_info);

    nameLabel->SetText(Text("HumanCharName/" + _info.HumanCharId));
    humanSprite->sprite = _info.HumanCharId + (isHere ? "" : "_d");
    content->alpha = isHere ? 1 : 0.6f;
    levelPivot->SetActive(isHere);
    unlockPivot->SetActive(isHere);
    lockPivot->SetActive(!isHere);
    if (isHere)
    {
        ShowLevel(HumanRules::Find(_info.HumanCharId)->Level);
        return;
    }
    unlockDescLabel->SetText(Text("AreaName/" + _info.AreaId) + " " + Text("TypeDefine/AreaLv", _areaInfo.EvolutionLvUp));
    ShowButton(nullptr);
}

void HumanDetail::ShowLevel(int level)
{
    const double now = HumanRules::HeartsPerCollection(_info, level), next = HumanRules::HeartsPerCollection(_info, level + 1);
    levelLabel->SetText(Text("UICommon/LBL_Level") + std::to_string(level));
    getValueLabel->SetText(Format("{0} / {1} {2}", NumUtils::NumToString(now), static_cast<int>(HumanRules::CollectionSeconds(_info)),
                                  Text("UICommon/Time2_sec")));
    addValueLabel->SetText("+" + NumUtils::NumToString(next - now));

    const double cost = HumanRules::LevelUpCost(_info, level);
    for (const Ref<Label>& label : {levelUpValueLabel, disLevelUpValueLabel})
        label->SetText(NumUtils::NumToString(cost));

    const bool isSpecial = HomeBuffs::IsHumanSpLevelUp(level);    // the next level earns more than it should
    auto* button = upgradeButtonObj->GetComponent<Button>();
    button->colour = Colour::Of(isSpecial ? "title" : "go");
    button->edgeColour = Colour::Of(isSpecial ? "titleEdge" : "goEdge");
    spLevelUpDescLabel->SetActive(isSpecial);
    ShowButton(level >= _info.MaxLvUp ? maxButtonObj : HumanRules::CanLevelUp(_info) ? upgradeButtonObj : disUpgradeButtonObj);
}

void HumanDetail::ShowButton(const Ref<Object>& shown)
{
    for (const Ref<Object>& button : {upgradeButtonObj, disUpgradeButtonObj, maxButtonObj})
        button->SetActive(button == shown);
}

void HumanDetail::OnUpgradeButtonClick()
{
    auto* hold = upgradeButtonObj->GetComponent<HoldToRepeat>();
    const bool isSpecial = HomeBuffs::IsHumanSpLevelUp(HumanRules::Find(_info.HumanCharId)->Level);
    if ((isSpecial && hold->IsRepeating()) || !HumanRules::LevelUp(_info))    // a special level takes a tap of its own
    {
        hold->Stop();
        return;
    }

    SoundManager::Play(UISoundType::sfx_upgrade);
    if (!hold->IsRepeating())
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/HumanCharLevelUp");
    UpdateUI(_index);
    MyAnalytics::ManagerUpgrade(_info.AreaId, HumanRules::Find(_info.HumanCharId)->Level);
    StartLevelUpEffNew();
    TutorialGuide::Reached(TutorialMoment::HumanLevelledUp);
}

void HumanDetail::StartLevelUpEffNew()
{
    levelUpEffObj->Play();
    for (const Ref<WidgetTween>& pump : pumping)
        pump->Restart();
}
