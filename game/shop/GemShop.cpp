#include "game/shop/GemShop.h"

#include "engine/layout/Layout.h"
#include "game/core/GameData.h"
#include "game/core/RewardType.h"
#include "game/shop/Purchase.h"
#include "game/shop/SubscriptionSales.h"
#include "game/tables/CashShopTable.h"
#include "game/ui/GainBezierEff.h"

LAYOUT(GemShop);
LAYOUT(ShopGemListItem, shopId, goodsSprite, nameLabel, bonusValueLabel, OnPurchaseButtonClick);

static const bool isInShop = ShopEntry::Add({.order = 80, .name = "gems", .term = "UICommon/Item_Cash", .layout = "GemShop"});

void ShopGemListItem::OnCreate()
{
    const CashShopInfo& info = CashShopTable::Instance()->GetCashShopInfo(shopId);
    const int bonus = std::stoi(info.RewardValue) - std::stoi(info.OriginalRewardValue);
    goodsSprite->sprite = "jam_0" + shopId.substr(shopId.size() - 1);
    nameLabel->SetTerm("ShopName/Cash", info.RewardValue);
    bonusValueLabel->SetText(Format("{0} + {1}", info.OriginalRewardValue, bonus));    // `nameLabel` shows the sum
    bonusValueLabel->Owner()->Parent()->SetActive(bonus > 0);
}

void ShopGemListItem::OnPurchaseButtonClick()
{
    const int gems = std::stoi(CashShopTable::Instance()->GetCashShopInfo(shopId).RewardValue);
    Purchase::Buy(
        [&]
        {
            GainBezierEff::Play(GameMoneyType::Cash, Owner()->Position(), gems);
            MyAnalytics::EarnVirtualCurrency(SubscriptionSales::SourceOfGems(shopId), RewardType::Cash, gems);
        });
}
