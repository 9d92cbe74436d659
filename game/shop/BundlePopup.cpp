#include "game/shop/BundlePopup.h"

#include "game/core/RewardType.h"
#include "game/shop/PopupChestOpen.h"
#include "game/shop/Purchase.h"
#include "game/shop/RewardBundle.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardItems.h"

LAYOUT(BundlePopup, card, nameBg, bonusBg, nameLabel, bonusText, countLabel, timePivot, timeText, descTexts, rewardItems, purchaseButton,
       OnPurchaseButtonClick);

namespace
{
bool IsCostumePiece(const RewardInfo& reward)
{
    return reward.RewardType == RewardType::HumanEquipId;
}

void CloseIfOpen(std::string_view name)
{
    if (Object* popup = FindObject(name))
        popup->Call("OnCloseButtonClick");
}
}

void BundlePopup::Show(const Parcel& parcel)
{
    const std::string colour(parcel.isOnSale ? "darkbrown" : parcel.colour);
    nameBg->sprite = "img_ribbon_01_" + colour;
    bonusBg->sprite = "img_stamp_" + colour;
    nameLabel->SetText(parcel.name);
    bonusBg->Owner()->SetActive(parcel.plusValue > 0);
    bonusText->SetText(Text("UIMenu/Shop_PlusValue", parcel.plusValue));
    if (parcel.isOnSale)
        nameLabel->colour = bonusText->colour = Colour::Of("full");
    descTexts->Show({parcel.desc, parcel.isOnSale ? Text("UIMenu/BlackFriday_Title3") : parcel.notice});
    timePivot->SetActive(parcel.ends > 0);
    timeText->CountTo(parcel.ends);

    const bool isCostume = std::ranges::any_of(parcel.rewards, IsCostumePiece);
    for (const RewardInfo& reward : parcel.rewards)
        if (IsCostumePiece(reward))
            ::Create<CostumeRewardItem>(rewardItems->Owner())->Init(reward.RewardValue);
        else if (isCostume)
            ::Create<CostumeAddendumRewardItem>(rewardItems->Owner())->Init(reward);
        else
            ::Create<RewardItemS>(rewardItems->Owner())->Init(reward, true);
}

void BundlePopup::Take(const std::function<void()>& give, std::initializer_list<std::string_view> popups, std::string_view message)
{
    if (!Purchase::Buy(give))
        return;
    std::ranges::for_each(popups, CloseIfOpen);
    if (RewardBundle::CostumeChestRewardInfoList->empty())
        return MessageTicker::ShowMessageTickerWithLocalization(message);
    CloseIfOpen("PopupShopNew");
    PopupManager::instance->ShowPopup<PopupChestOpen>();
}
