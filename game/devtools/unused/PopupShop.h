#pragma once

#include "engine/ui/ShopSuperScrollTableWrapper.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Popup.h"

// The sections of PopupShop: packages, chests, gems, and 1 to 12 hours' worth of income.
ENUM(ShopType, PackageShop, Type1, Type2, Type3)

// An older version of the shop, with all sections in one long list.
class PopupShop : public Popup
{
public:
    Ref<ShopSuperScrollTableWrapper> wrapper;

    void Init();

private:
    Task _resizeList();
};

// A row of the older shop. All rows have the same layout, which contains every section; each row shows only one of them.
class ShopGoods : public Component
{
public:
    Ref<ShopSection> packageShop, shopListItemObj1, shopListItemObj2, shopListItemObj3;

    void Init(ShopType type);
};
