#include "game/shop/PopupPackage.h"

#include "engine/text/Texts.h"
#include "game/core/PPManager.h"
#include "game/core/TutorialSteps.h"
#include "game/progression/MainTutorial.h"
#include "game/shop/PackageDisplay.h"
#include "game/shop/PackageSales.h"
#include "game/ui/HudEntry.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/wardrobe/SkillCard.h"

LAYOUT(PopupPackage, islet, CostumeDescPivot);

namespace
{
ResetOnRestart<std::set<std::string, std::less<>>> seen;    // ids of the packages that the player has looked at since the game started

const bool hasBasket = HudEntry::Add(
    {.zone = HudZone::Basket,
     .name = "beginnerShopButton",
     .icon = "icon_basket",
     .onClick = [] { PopupPackage::ShowByButton(PackageSales::BeginnerPackage); },
     .isShown = [] { return MainTutorial::HasReached(TutorialStep::MissionPhotoMenuTouch) && PackageSales::IsBeginnerShopEvent(); },
     .ends = PackageSales::BeginnerEnd});

const bool hasStardust = HudEntry::Add({.zone = HudZone::Events,
                                        .order = 2,
                                        .name = "starPowderShopButton",
                                        .icon = "btn_event_02",
                                        .term = "UIMenu/Event_AdSkip_package",
                                        .onClick = [] { PopupPackage::ShowByButton(PackageSales::StarPowderPackage); },
                                        .isShown = PackageSales::IsStarPowderShopEvent,
                                        .isNew = [] { return !seen->contains(PackageSales::StarPowderPackage); }});
}

void PopupPackage::Init(const PackageShopInfo& info)
{
    _packageShopInfo = info;
    seen->insert(info.PackageShopId);
    if (info.PackageShopId == "costume10_package" || info.PackageShopId == "costume11_package")
        PPManager::SetIsShowEventPackage(true);    // removes the red dot from the package's button on the main screen

    PackageDisplay::ShowLarge(*islet, info);
    const bool isCostume = PackageDisplay::IsCostume(info);
    CostumeDescPivot->SetActive(isCostume);
    if (isCostume)
    {
        card->height += 210;    // space for the skill's description
        CostumeDescPivot->GetComponent<SkillCard>()->Init(HumanSkillTable::Instance()->GetHumanSkillInfo(info.HumanSkillId));
    }
    Show({.name = Text("PackageShopName/" + info.PackageShopId),
          .desc = Text("PackageShopDesc/" + info.PackageShopId),
          .rewards = PackageDisplay::RewardsOf(info),
          .plusValue = info.PlusValue,
          .ends = PackageSales::EndOf(info),
          .isOnSale = PackageSales::IsOnSale(info),
          .colour = isCostume ? "purple" : "violet"});

    countLabel->Owner()->SetActive(info.LimitedCount > 1);
    countLabel->SetText(Format("{0} / {1}", PackageSales::GetPurchaseCount(info), info.LimitedCount));
    purchaseButton->isAvailable = PackageSales::CanTake(info);
}

void PopupPackage::OnPurchaseButtonClick()
{
    SoundManager::PlayButton();
    if (!PackageSales::CanTake(_packageShopInfo))
        return MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/PurchaseLimit");
    Take([id = _packageShopInfo.PackageShopId] { PackageSales::GetPackage(id); }, {"PopupPackage", "PopupBlackFridayEvent"},
         PackageDisplay::IsCostume(_packageShopInfo) ? "NoticeTicker/CostumeGet" : "NoticeTicker/RewardGet");
}

void PopupPackage::ShowByButton(std::string_view id)
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupPackage>(PackageShopTable::Instance()->GetPackageShopInfo(std::string(id)));
}

PopupPackage* PopupPackage::ShowAsSub(const PackageShopInfo& info)
{
    SoundManager::PlayButton();
    return PopupManager::instance->ShowPopupAs<PopupPackage>({.background = Background::Sub, .onClose = OnClose::Save}, info);
}
