#include "game/shop/TimeShop.h"

#include "game/core/NumUtils.h"
#include "game/shop/Purchase.h"
#include "game/shop/TimeGoods.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

LAYOUT(TimeShop, goods);
LAYOUT(ShopTimeListItem, kind, rewardLabel, ticketLabel, goodsSprite, ticketSprite, rewardIcon, ticketButton, noticeObj, purchaseButtonObj,
       OnPurchaseButtonClick);
LAYOUT(PopupTimeShopHelp);

static const bool isInShop = ShopEntry::Add({.order = 40,
                                             .name = "hours",
                                             .term = "UIMenu/Shop_Hours",
                                             .layout = "TimeShop",
                                             .onHelp = PopupManager::ShowByButton<PopupTimeShopHelp>,
                                             .isMarked = TimeGoods::HasAnyTicket});

void TimeShop::UpdateUI()
{
    for (const Ref<ShopTimeListItem>& item : goods)
        item->UpdateUI();
}

void ShopTimeListItem::OnCreate()
{
    const std::string picture = Format("time_booster_{0}_{1}h", TimeGoods::GivesHearts(kind) ? "heart" : "star", TimeGoods::Hours(kind));
    goodsSprite->sprite = "img_" + picture;
    ticketSprite->sprite = "ico_" + picture;
    rewardIcon->sprite = TimeGoods::GivesHearts(kind) ? "ico_heart_01" : "ico_star_01";
    UpdateUI();
}

void ShopTimeListItem::UpdateUI()
{
    const int tickets = TimeGoods::Tickets(kind);
    const double worth = TimeGoods::Worth(kind);
    rewardLabel->SetText(NumUtils::NumToString(worth));
    ticketLabel->SetText(Format("X{0}", tickets));
    ticketButton->SetActive(tickets > 0);
    noticeObj->SetActive(tickets > 0);
    purchaseButtonObj->Owner()->SetActive(tickets == 0);
    purchaseButtonObj->Show(TimeGoods::Info(kind).Use);
}

void ShopTimeListItem::OnPurchaseButtonClick()
{
    const bool isFree = TimeGoods::Tickets(kind) > 0;
    const bool isTaken = Purchase::Make(
        [this]
        {
            const auto worth = TimeGoods::Use(kind);
            if (worth)
                GainBezierEff::Play(TimeGoods::GivesHearts(kind) ? GameMoneyType::Heart : GameMoneyType::Star, Owner()->Position(), *worth);
            return worth.has_value();
        });
    if (isTaken)
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    UpdateUI();
    if (isFree)
        purchaseButtonObj->FadeInAtNewPrice();
}
