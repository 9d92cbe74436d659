#include "game/shop/MaterialShop.h"

#include "game/ads/MyAdsManager.h"
#include "game/events/EventMissionHelper.h"
#include "game/making/MakingTutorial.h"
#include "game/making/PopupMaterialDetail.h"
#include "game/shop/Purchase.h"
#include "game/tables/MaterialTable.h"
#include "game/tables/constants/MakingConstants.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

LAYOUT(MaterialShop, materialShopListItems, remainRefreshTimeLabel, adCountLabel, adButtonObj, disAdButtonObj, OnOfferEnd,
       OnAdRefreshButtonClick);
LAYOUT(MaterialShopListItem, materialImgSprite, countLabel, purchaseButtonObj, freeButtonObj, checkObj, OnPurchaseButtonClick,
       OnShowPopupRewardInfo);
LAYOUT(PopupMaterialShopHelp);

static const bool isInShop = ShopEntry::Add({.order = 60,
                                             .name = "materials",
                                             .term = "UIMenu/Shop_Materials",
                                             .layout = "MaterialShop",
                                             .isShown = MakingTutorial::HasBegun,
                                             .onHelp = PopupManager::ShowByButton<PopupMaterialShopHelp>});

void MaterialShop::OnCreate()
{
    ShowOffer();
}

void MaterialShop::ShowOffer()
{
    _offer = MaterialSales::CurrentOffer();
    remainRefreshTimeLabel->CountTo(MaterialSales::EndOfOffer());
    UpdateUI();
}

void MaterialShop::OnOfferEnd()
{
    ShowOffer();
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/MaterialShopRefresh");
}

void MaterialShop::UpdateUI()
{
    const int adsLeft = MaterialSales::AdsLeft();
    adCountLabel->SetText(Format("{0} / {1}", adsLeft, MakingConstants::Instance()->MaterialShopADRefreshCount));
    adButtonObj->Owner()->SetActive(adsLeft > 0);
    disAdButtonObj->SetActive(adsLeft == 0);
    for (int index = 0; index < std::ssize(materialShopListItems); ++index)
        materialShopListItems[index]->Init(_offer.materials[index], index, _offer.IsTaken(index));
}

void MaterialShop::OnAdRefreshButtonClick()
{
    SoundManager::PlayButton();
    RewardedAd::Watch(
        [shop = Ref(this)]
        {
            Purchase::Make(
                []
                {
                    MaterialSales::Refresh();
                    EventMissionHelper::GetEventMissionPoint(EventMissionPointType::AdEtc);
                    return true;
                });
            MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/MaterialShopRefresh");
            if (shop)
                shop->ShowOffer();
        });
}

void MaterialShopListItem::Init(const MaterialShopInfo& materialShopInfo, int index, bool isTaken)
{
    _info = materialShopInfo;
    _index = index;
    const int price = MaterialSales::PriceOf(_info);
    materialImgSprite->sprite = _info.RewardInfo.RewardValue.Get() + "_n";
    countLabel->SetText(Format("X{0}", _info.RewardInfo.RewardCount));
    const int grade = MaterialTable::Instance()->GetMaterialTableInfo(_info.RewardInfo.RewardValue).MaterialGrade;
    GetComponent<Box>()->colour = Colour::Of(grade < 3 ? "row" : "tileOrange");
    purchaseButtonObj->Owner()->SetActive(!isTaken && price > 0);
    purchaseButtonObj->Show(price);
    freeButtonObj->SetActive(!isTaken && price == 0);
    checkObj->SetActive(isTaken);
}

void MaterialShopListItem::OnPurchaseButtonClick()
{
    if (!Purchase::Make([this] { return MaterialSales::Take(_index); }))
        return;
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    Owner()->GetComponentInParent<MaterialShop>()->ShowOffer();
}

void MaterialShopListItem::OnShowPopupRewardInfo()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupMaterialDetail>(_info.RewardInfo.RewardValue.Get(), 1);
}
