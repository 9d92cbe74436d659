#pragma once

#include "engine/ui/Islet.h"
#include "game/shop/BundlePopup.h"
#include "game/tables/PackageShopTable.h"

// The popup that sells one package. It shows models of the contents. If the package contains a costume, it shows a kitten wearing the
// costume instead, and describes the costume's skill. The player can turn the models by dragging.
class PopupPackage : public BundlePopup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Object> CostumeDescPivot;

    void Init(const PackageShopInfo& info);

    void OnPurchaseButtonClick() override;

    static void ShowByButton(std::string_view id);                  // opens the popup from a button on the main screen
    static PopupPackage* ShowAsSub(const PackageShopInfo& info);    // opens it from another popup, which slides out and returns later

private:
    PackageShopInfo _packageShopInfo;
};
