#include "game/ads/AccContents.h"

#include "engine/layout/Layout.h"
#include "engine/text/Texts.h"
#include "game/ads/PopupTimeBuffInfo.h"
#include "game/core/GameData.h"
#include "game/rules/RewardRules.h"
#include "game/services/MyAnalytics.h"
#include "game/shop/Purchase.h"
#include "game/tables/constants/AdConstants.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

LAYOUT(AccContents, items);
LAYOUT(AccListItem, bonus, countLabel, rewardLabel, bar, getButtonObj, highlight, OnGetButtonClick);

namespace
{
RewardType BuffOf(AdBonus bonus)
{
    return bonus == AdBonus::Heart ? RewardType::HeartBuff : RewardType::StarBuff;
}
}

void AccContents::Highlight(AdBonus bonus)
{
    for (const Ref<AccListItem>& item : items)
        item->highlight->SetActive(item->bonus == bonus);
}

void AccContents::WhenTaken(const std::function<void()>& call)
{
    for (const Ref<AccListItem>& item : items)
        item->onTaken = call;
}

void AccListItem::OnCreate()
{
    highlight->SetActive(false);
    UpdateUI();
}

void AccListItem::UpdateUI()
{
    const int watched = AdRewards::Seen(bonus), goal = AdRewards::Goal(bonus);
    countLabel->SetText(Format("{0} / {1}", watched, goal));
    bar->value = std::min(static_cast<float>(watched) / static_cast<float>(goal), 1.0f);
    getButtonObj->SetActive(watched >= goal);
    rewardLabel->Owner()->SetActive(watched < goal);
    rewardLabel->SetText(bonus == AdBonus::Gem   ? std::to_string(AdConstants::Instance()->AdBonusCashGet)
                         : bonus == AdBonus::Etc ? Format("X {0}", AdConstants::Instance()->AdEtcBonusTicketGet)
                                                 : Text("UIMenu/AdHeartBuff_DurationTime", AdRewards::BuffSeconds(BuffOf(bonus)) / 60));
}

void AccListItem::OnGetButtonClick()
{
    const bool isTaken = Purchase::Make(
        [this]
        {
            if (!AdRewards::UseUp(bonus))
                return false;
            Give();
            return true;
        });
    UpdateUI();
    if (!isTaken)
        return;
    if (bonus != AdBonus::Star)    // a bonus of stars is only announced by PopupTimeBuffInfo
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    if (bonus == AdBonus::Heart || bonus == AdBonus::Star)
        PopupManager::instance->ShowPopup<PopupTimeBuffInfo>(BuffOf(bonus), 0.5);
    if (onTaken)
        onTaken();
}

void AccListItem::Give() const
{
    const AdConstants& common = *AdConstants::Instance();
    if (bonus == AdBonus::Gem)
    {
        GainBezierEff::Play(GameMoneyType::Cash, getButtonObj->Position(), common.AdBonusCashGet);
        MyAnalytics::EarnVirtualCurrency("ad_accu", RewardType::Cash, common.AdBonusCashGet);
    }
    else if (bonus == AdBonus::Etc)
        RewardRules::GetReward(RewardType::AdSkip, std::to_string(common.AdEtcBonusTicketGet), 0, true);
    else
        AdRewards::BeginTimeBuff(BuffOf(bonus));
}
