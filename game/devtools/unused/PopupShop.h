#pragma once

#include "engine/ui/ShopSuperScrollTableWrapper.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Popup.h"

ENUM(ShopType, PackageShop, Type1, Type2, Type3)

// The older shop: one long list of parcels, chests, gems and hours.
class PopupShop : public Popup
{
public:
    Ref<ShopSuperScrollTableWrapper> wrapper;

    void Init();

private:
    Task _fitParcels();
};

// A page of it
class ShopGoods : public Component
{
public:
    Ref<ShopSection> packageShop, shopListItemObj1, shopListItemObj2, shopListItemObj3;

    void Init(ShopType type);
};
