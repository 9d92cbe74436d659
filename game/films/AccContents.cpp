#include "game/films/AccContents.h"

#include "engine/layout/Layout.h"
#include "game/core/GameData.h"
#include "game/films/PopupTimeBuffInfo.h"
#include "game/rules/HomeRewards.h"
#include "game/shop/Purchase.h"
#include "game/tables/CommonTable.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

LAYOUT(AccContents, items);
LAYOUT(AccListItem, bonus, countLabel, bar, getButtonObj, highlight, OnGetButtonClick);

void AccContents::Highlight(AdBonus bonus)
{
    for (const Ref<AccListItem>& item : items)
        item->highlight->SetActive(item->bonus == bonus);
}

void AccListItem::OnCreate()
{
    highlight->SetActive(false);
    UpdateUI();
}

void AccListItem::UpdateUI()
{
    const int seen = AdRewards::Seen(bonus), goal = AdRewards::Goal(bonus);
    countLabel->SetText(Format("{0} / {1}", seen, goal));
    bar->value = std::min(static_cast<float>(seen) / static_cast<float>(goal), 1.0f);
    getButtonObj->SetActive(seen >= goal);
}

void AccListItem::OnGetButtonClick()
{
    const CommonTable& common = *CommonTable::Instance();
    const bool isTaken = Purchase::Make(
        [&]
        {
            if (!AdRewards::UseUp(bonus))
                return false;
            if (bonus == AdBonus::Gem)
                GainBezierEff::Play(GameMoneyType::Cash, getButtonObj->Position(), common.AdBonusCashGet);
            else if (bonus == AdBonus::Etc)
                HomeRewards::GetReward(RewardType::AdSkip, std::to_string(common.AdEtcBonusTicketGet), 0, true);
            else
                AdRewards::BeginTimeBuff(bonus == AdBonus::Heart ? RewardType::HeartBuff : RewardType::StarBuff);
            return true;
        });
    if (isTaken)
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    if (isTaken && (bonus == AdBonus::Heart || bonus == AdBonus::Star))
        PopupManager::instance->ShowPopup<PopupTimeBuffInfo>(bonus == AdBonus::Heart ? RewardType::HeartBuff : RewardType::StarBuff, 0.5);
    UpdateUI();
}
