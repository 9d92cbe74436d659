#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/shop/ShopSection.h"

// One of the gem packs in the shop. The purchase for real money is only simulated: the player gets the gems for free.
class ShopGemListItem : public Component
{
public:
    std::string shopId;    // "Cash1" to "Cash6"
    Ref<Sprite> goodsSprite;
    Ref<Label> nameLabel, bonusValueLabel;

    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

// The shop section for gems.
class GemShop : public ShopSection
{
public:
    void UpdateUI() override {}
};
