#include "game/shop/LastingShop.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"
#include "game/shop/Purchase.h"
#include "game/shop/SubscriptionSales.h"
#include "game/tables/SubscriptionBuffTable.h"
#include "game/tables/SubscriptionShopTable.h"
#include "game/ui/HomeLooks.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupReward.h"

LAYOUT(LastingShop, OnTicketShopButtonClick, OnCashTicketShopButtonClick, OnSubscriptionShopButtonClick);
LAYOUT(LastingListItem, shopId, descLabel, OnPurchaseButtonClick);
LAYOUT(LastingPopup, countLabel, timeLabel, purchasedPivot);
LAYOUT(PopupTicketShop);
LAYOUT(PopupCashTicketShop);
LAYOUT(PopupSubscriptionShop, OnTermsButtonClick, OnPrivacyButtonClick);

namespace
{
const bool isInShop = ShopEntry::Add({.order = 70, .name = "lasting", .term = "UIMenu/Shop_Lasting", .layout = "LastingShop"});

SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}

bool IsSubscribed()
{
    return Save().AutoRenewSubscriptionExpireTime > MyDeviceTime::DateTimeNow();
}

void Give(const SubscriptionShopInfo& goods)
{
    const std::string& id = goods.SubscriptionShopId;
    if (goods.SubscriptionType == SubscriptionType::Ticket)
        SubscriptionSales::GetTicketRewards(id);
    else if (goods.SubscriptionType == SubscriptionType::CashTicket)
        SubscriptionSales::GetCashTicketRewards(id);
    else
    {
        Save().AutoRenewSubscriptionExpireTime = MyDeviceTime::DateTimeNow() + goods.DurationTime * TicksPerHour;
        SubscriptionSales::GetSubscriptionRewards(id);
    }
}
}

void LastingShop::OnTicketShopButtonClick()
{
    PopupManager::ShowByButton<PopupTicketShop>();
}

void LastingShop::OnCashTicketShopButtonClick()
{
    PopupManager::ShowByButton<PopupCashTicketShop>();
}

void LastingShop::OnSubscriptionShopButtonClick()
{
    PopupManager::ShowByButton<PopupSubscriptionShop>();
}

void LastingListItem::OnCreate()
{
    std::string words;
    const auto add = [&](const std::string& line) { words += (words.empty() ? "" : "\n") + line; };
    for (const BuffInfo& buff : SubscriptionBuffTable::Instance()->GetSubscriptionShopInfo(shopId).BuffInfoList)
        if (buff.BuffType != BuffType::None)
            add(Text("TypeDefine/" + std::string(EnumName(buff.BuffType)) + "2", buff.BuffValue));
    for (const RewardInfo& reward : SubscriptionSales::RewardsOf(shopId))
        add(Format("{0} X{1}", HomeLooks::GetRewardName(reward), reward.RewardValue.Get()));
    descLabel->SetText(words);
}

void LastingListItem::OnPurchaseButtonClick()
{
    const SubscriptionShopInfo& goods = SubscriptionShopTable::Instance()->GetSubscriptionShopInfo(shopId);
    if (goods.SubscriptionType == SubscriptionType::Subscription && IsSubscribed())
    {
        SoundManager::PlayButton();
        return MessageTicker::ShowMessageTickerWithLocalization("UIMenu/Subscription_Apply");
    }
    Purchase::Make(
        [&]
        {
            Give(goods);
            Save().IsCostumeTutorial = Save().IsShopTutorial = false;
            return true;
        });
    Owner()->GetComponentInParent<LastingPopup>()->UpdateUI();
    PopupManager::instance->ShowPopup<PopupReward>(Text("UICommon/LBL_Reward"), Text("NoticeTicker/RewardGet"),
                                                   SubscriptionSales::RewardsOf(shopId), false, false);
}

void LastingPopup::ShowUntil(Ticks end)
{
    const bool isRunning = end > MyDeviceTime::DateTimeNow();
    purchasedPivot->SetActive(isRunning);
    countLabel->Owner()->SetActive(false);
    timeLabel->CountTo(end);
}

void PopupTicketShop::UpdateUI()
{
    purchasedPivot->SetActive(false);
    countLabel->SetText(Text("UIMenu/AdSkip_UserTicketCount", GameData::instance->TotalAdTicket()));
}

void PopupCashTicketShop::UpdateUI()
{
    ShowUntil(Save().EndCashTicketTime);
}

void PopupSubscriptionShop::UpdateUI()
{
    ShowUntil(Save().AutoRenewSubscriptionExpireTime);
}

void PopupSubscriptionShop::OnTermsButtonClick()
{
    SoundManager::PlayButton();
    MyUtils::MoveToTermsUrl();
}

void PopupSubscriptionShop::OnPrivacyButtonClick()
{
    SoundManager::PlayButton();
    MyUtils::MoveToPricacyUrl();
}
