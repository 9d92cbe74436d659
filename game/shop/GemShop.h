#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/shop/ShopSection.h"

// A handful of gems, for nothing
class ShopGemListItem : public Component
{
public:
    std::string shopId;
    Ref<Sprite> goodsSprite;
    Ref<Label> nameLabel, bonusValueLabel;

    void OnPurchaseButtonClick();

protected:
    void OnCreate() override;
};

class GemShop : public ShopSection
{
public:
    void UpdateUI() override {}
};
