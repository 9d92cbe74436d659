#include "game/world/AreaLevelUpButton.h"

#include "engine/text/Texts.h"
#include "game/core/GameData.h"
#include "game/home/MainMenuManager.h"
#include "game/ui/MessageTicker.h"
#include "game/world/AreaNews.h"
#include "game/world/AreaRules.h"

LAYOUT(AreaLevelUpButton, OnQuipAreaLevelUpButtonClick);

// Of the areas that can grow the last one in the player's list, which earns most; else the cheapest.
void AreaLevelUpButton::Pick()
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
    Show(std::string(EnumName(_info.AreaId)), isAny, AreaRules::LevelUpCost(_info, level), level);
}

void AreaLevelUpButton::OnQuipAreaLevelUpButtonClick()
{
    if (!AreaRules::LevelUp(_info))
    {
        StopHolding();
        TellWhatIsMissing();
        return;
    }

    ShowLevelUp("NoticeTicker/AreaLevelUp");
    MainMenuManager::instance->CheckConstellationNoticeTicker();
    if (AreaTable::Instance()->IsUpgradeLevel(_info.AreaId, AreaRules::Find(_info.AreaId)->Level))
        MainMenuManager::instance->CloseQuickMenu();    // so that one sees it grow
    AreaNews::ShowLevelUp(_info);
    Pick();
}

void AreaLevelUpButton::TellWhatIsMissing() const
{
    int neededLevel = 0;
    if (AreaRules::IsUpgradeHumanLevel(_info, AreaRules::Find(_info.AreaId)->Level, neededLevel))
        return;
    MessageTicker::ShowMessageTicker(
        Format("[00c4ff]{0}[-] {1}", Text("HumanCharName/" + _info.HumanCharId), Text("UIMenu/Area_LvUpLimit2", neededLevel)));
}
