#pragma once

#include "engine/ui/Islet.h"
#include "game/shop/BundlePopup.h"

// The popup that sells the current season's premium pass. The pass gives the player some rewards at once, and unlocks the premium reward of
// every step of the season pass.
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

// The popup that explains the premium pass to players who don't have it. It appears once a season.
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
