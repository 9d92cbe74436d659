#pragma once

#include "engine/ui/Islet.h"
#include "game/shop/BundlePopup.h"

// This season's pass: what comes with it at once, and the second present at each step that it opens.
class PopupPremiumPass : public BundlePopup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Sprite> markSprite;
    Ref<Label> seasonText, seasonDateText;

    void Init();

    void OnPurchaseButtonClick() override;

private:
    std::string _premiumPassShopId;
};

// Tells about the pass, once a season, whoever has none.
class PopupPremiumPassInfo : public Popup
{
public:
    Ref<Islet> islet;
    Ref<Sprite> _constSignSprite, _descSprite1, _descSprite2;
    Ref<Label> _constNameLabel, _constDayLabel;

    void Init();

    void OnPremiumPassButtonClick();
    void OnNoShowButtonClick();
};
