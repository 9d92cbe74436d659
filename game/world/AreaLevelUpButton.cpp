#include "game/world/AreaLevelUpButton.h"

#include "engine/text/Texts.h"
#include "game/core/GameData.h"
#include "game/core/NumUtils.h"
#include "game/home/MainMenuManager.h"
#include "game/ui/HoldToRepeat.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/SoundManager.h"
#include "game/world/AreaNews.h"
#include "game/world/AreaRules.h"

LAYOUT(AreaLevelUpButton, areaSprite, valueLabel, levelLabel, newLevelUpButtonEffObj, OnQuipAreaLevelUpButtonClick);

void AreaLevelUpButton::OnEnable()
{
    _finding.Kill();
    _finding = Run(_FindArea());
}

Task AreaLevelUpButton::_FindArea()
{
    while (IsActiveInHierarchy())
    {
        FindArea();
        co_await Seconds(1);
    }
}

// Of the areas that can grow the last one in the player's list, which earns most; else the cheapest.
void AreaLevelUpButton::FindArea()
{
    const AreaTable& table = *AreaTable::Instance();
    double lowestCost = std::numeric_limits<double>::infinity();
    bool isAny = false;
    for (const GotAreaInfo& got : GameData::instance->SaveUserInfo.GotAreaList)
    {
        const AreaInfo& info = table.GetAreaInfo(AreaTable::ToEnum(got.Id));
        const double cost = got.IsOpen ? AreaRules::LevelUpCost(info, got.Level) : lowestCost;
        if (got.IsOpen && AreaRules::CanLevelUp(info))
            isAny = true;
        else if (isAny || cost >= lowestCost)
            continue;
        lowestCost = cost;
        _info = info;
    }

    MainMenuManager::instance->IsQuickAreaLevelUp = isAny;
    const int level = AreaRules::Find(_info.AreaId)->Level;
    GetComponent<Button>()->isAvailable = isAny;
    areaSprite->sprite = std::string(EnumName(_info.AreaId)) + (isAny ? "" : "_d");
    valueLabel->SetText(NumUtils::NumToString(AreaRules::LevelUpCost(_info, level)));
    levelLabel->SetText(Text("UICommon/LBL_Level") + std::to_string(level));
}

void AreaLevelUpButton::OnQuipAreaLevelUpButtonClick()
{
    if (!AreaRules::LevelUp(_info))
    {
        GetComponent<HoldToRepeat>()->Stop();
        TellWhatIsMissing();
        return;
    }

    StartQuickLevelUpEffNew();
    SoundManager::Play(UISoundType::sfx_upgrade);
    MainMenuManager::instance->CheckConstellationNoticeTicker();
    if (!GetComponent<HoldToRepeat>()->IsRepeating())
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/AreaLevelUp");
    if (AreaTable::Instance()->IsUpgradeLevel(_info.AreaId, AreaRules::Find(_info.AreaId)->Level))
        MainMenuManager::instance->CloseQuickMenu();    // so that one sees it grow
    AreaNews::ShowLevelUp(_info);
    FindArea();
}

void AreaLevelUpButton::TellWhatIsMissing() const
{
    int neededLevel = 0;
    if (AreaRules::IsUpgradeHumanLevel(_info, AreaRules::Find(_info.AreaId)->Level, neededLevel))
        return;
    MessageTicker::ShowMessageTicker(
        Format("[00c4ff]{0}[-] {1}", Text("HumanCharName/" + _info.HumanCharId), Text("UIMenu/Area_LvUpLimit2", neededLevel)));
}

void AreaLevelUpButton::StartQuickLevelUpEffNew()
{
    _effEnd.Kill();
    newLevelUpButtonEffObj->SetActive(false);    // from its beginning
    newLevelUpButtonEffObj->SetActive(true);
    _effEnd = Invoke(0.5, [this] { newLevelUpButtonEffObj->SetActive(false); });
}
