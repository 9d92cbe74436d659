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

// Base class for popups that sell several rewards as one product, such as a package or the premium pass. The popup lists the rewards, and
// has one button to buy them all. The layouts of derived classes use the style "parcel", which contains the widgets below.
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
    // What the popup shows about the product.
    struct Parcel
    {
        std::string name, desc;
        std::string notice = Text("UIMenu/Shop_PackageNotice");    // alternates with `desc`
        std::vector<RewardInfo> rewards;                           // the rewards to show; the product may contain more
        int plusValue = 0;                                         // bonus in percent, shown on a stamp; 0 for no stamp
        Ticks ends = 0;                                            // when the offer ends; 0 if it has no time limit
        bool isOnSale = false;                 // if true, the Black Friday sale's own colour and notice are shown instead of those here
        std::string_view colour = "violet";    // colour of the ribbon and the stamp; also part of their sprites' names
    };

    void Show(const Parcel& parcel);

    // Calls `give` to give the player the rewards, and saves at once. Then closes the popups named in `popups`. If the rewards included
    // costume chests, also closes the shop and shows what was in the chests; otherwise, shows the message with the term `message`. Does
    // nothing if the game can't save.
    static void Take(const std::function<void()>& give, std::initializer_list<std::string_view> popups,
                     std::string_view message = "NoticeTicker/RewardGet");
};
