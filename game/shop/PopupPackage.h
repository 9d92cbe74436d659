#pragma once

#include "engine/ui/Islet.h"
#include "game/shop/BundlePopup.h"
#include "game/tables/PackageShopTable.h"

// A parcel on its own: things on an island, or a kitten in a costume that a finger turns, and what one can do in it.
class PopupPackage : public BundlePopup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Object> CostumeDescPivot;

    void Init(const PackageShopInfo& info);

    void OnPurchaseButtonClick() override;

    static void ShowByButton(std::string_view id);                  // from the garden
    static PopupPackage* ShowAsSub(const PackageShopInfo& info);    // from another popup, which makes room and comes back

private:
    PackageShopInfo _packageShopInfo;
};
