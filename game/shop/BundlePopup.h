#pragma once

#include "engine/text/Texts.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Sprite.h"
#include "game/core/GameTypes.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"
#include "game/ui/RotatingTexts.h"

// What is taken as one, seen from near: everything that is in it, and the button that takes it. A box of the style "parcel".
class BundlePopup : public Popup
{
public:
    Ref<Box> card;
    Ref<Sprite> nameBg, bonusBg;
    Ref<Label> nameLabel, bonusText, countLabel;
    Ref<Object> timePivot;
    Ref<Countdown> timeText;
    Ref<RotatingTexts> descTexts;
    Ref<Grid> rewardItems;
    Ref<Button> purchaseButton;

    virtual void OnPurchaseButtonClick() = 0;

protected:
    struct Parcel
    {
        std::string name, desc;
        std::string notice = Text("UIMenu/Shop_PackageNotice");    // takes turns with the description
        std::vector<RewardInfo> rewards;                           // that are shown
        int plusValue = 0;
        Ticks ends = 0;
        bool isOnSale = false;
        std::string_view colour = "violet";    // of its ribbon and stamp
    };

    void Show(const Parcel& parcel);

    // Gives it, so that it is stored before anything else happens; closes this popup and those that led here; opens the chests that were in it.
    static void Take(const std::function<void()>& give, std::initializer_list<std::string_view> popups);
};
