#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/Sprite.h"
#include "game/shop/ShopSection.h"
#include "game/tables/PackageShopTable.h"
#include "game/ui/Countdown.h"
#include "game/ui/RewardItems.h"

// A package in the shop. A tap opens its PopupPackage.
class PackageShopListItem : public Component
{
public:
    Ref<Islet> islet;
    Ref<Label> nameText, descText;
    Ref<Countdown> timeText;
    Ref<Object> eventSpriteObj;
    std::vector<Ref<RewardItemFN>> rewardItems;

    void Init(const PackageShopInfo& info);
    void OnShowPackagePopup();

private:
    PackageShopInfo _packageShopInfo;
};

// The shop section for the packages that PackageSales offers. Expired offers are replaced only when the shop opens, and when a package's
// popup closes.
class PackageShop : public ShopSection
{
public:
    void PrevSetting();    // replaces expired offers and shows the new ones

    void UpdateUI() override {}    // empty, so that no offer disappears while the player is looking at it

protected:
    void OnCreate() override;

private:
    std::vector<std::pair<std::string, Ticks>> _shown;    // id of each package in the list, and when its offer ends
};
