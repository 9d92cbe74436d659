#include "game/humans/HumanLevelUpButton.h"

#include "game/core/GameData.h"
#include "game/home/MainMenuManager.h"
#include "game/humans/HumanRules.h"
#include "game/humans/MyHumanManager.h"

LAYOUT(HumanLevelUpButton, OnQuipHumanLevelUpButtonClick);

// Of those the player can pay for the last one in their list, who earns most; else the cheapest.
void HumanLevelUpButton::Pick()
{
    double lowestCost = std::numeric_limits<double>::infinity();
    bool isAny = false;
    for (const GotHumanInfo& human : GameData::instance->SaveUserInfo.GotHumanList)
    {
        const HumanCharInfo& info = HumanCharTable::Instance()->GetHumanCharInfo(human.Id);
        const double cost = human.IsOpen ? HumanRules::LevelUpCost(info, human.Level) : lowestCost;
        if (human.IsOpen && HumanRules::CanLevelUp(info))
            isAny = true;
        else if (isAny || cost >= lowestCost)
            continue;
        lowestCost = cost;
        _info = info;
    }

    MainMenuManager::instance->IsQuickHumanLevelUp = isAny;
    const int level = HumanRules::Find(_info.HumanCharId)->Level;
    Show(_info.HumanCharId, isAny, HumanRules::LevelUpCost(_info, level), level);
}

void HumanLevelUpButton::OnQuipHumanLevelUpButtonClick()
{
    if (!HumanRules::LevelUp(_info))
    {
        StopHolding();
        return;
    }

    if (const MyHumanController* human = MyHumanManager::instance->GetHuman(_info.HumanCharId); human && human->HumanBillboard())
        human->HumanBillboard()->StartLevelUpEff();
    ShowLevelUp("NoticeTicker/HumanCharLevelUp");
    Pick();
}
