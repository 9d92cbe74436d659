#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/SpriteAnimation.h"
#include "game/shop/ChestRewardListItem.h"
#include "game/shop/RewardBundle.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// The popup that opens a chest. The player owns the contents as soon as the popup opens. The popup first shows them as icons and, after a
// tap, as cards.
//
//     if (PopupChestOpen::Pay(ChestType::PremiumChest))
//         co_await Ask<PopupChestOpen>(ChestType::PremiumChest);
//
//     co_await Ask<PopupChestOpen>();    // shows the costume chests from the last RewardBundle::Give(); closes at once if there were none
class PopupChestOpen : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Own, .motion = Motion::None, .onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Flash> burst;
    Ref<SparkleSpriteAni> sparkle;    // plays until the player taps the screen
    Ref<Object> rays, touchLabelObj, closeButtonObj, nextButtonObj, oneMorePivot, oneMoreButtonObj;
    Ref<Label> oneMoreLabel;
    Ref<Sprite> oneMoreSprite;
    Ref<PriceButton> buyButton;
    std::vector<Ref<ResultSetItem>> resultSets;
    std::vector<Ref<ChestRewardListItem>> chestRewardListItems;

    void Init(ChestType type);    // picks random contents and gives them to the player; the caller must have paid for the chest already
    void Init();                  // shows the costume chests in RewardBundle::CostumeChestRewardInfoList, one after another

    static int Held(ChestType type);     // how many chests of this type the player has
    static int Price(ChestType type);    // in gems

    // Uses up one of the player's chests or, if there is none, takes the price in gems. Returns false and shows a message if the player has
    // too few gems.
    static bool Pay(ChestType type);

    void OnTouchScreen();
    void OnOneMoreButtonClick();
    void OnNextButtonClick();
    void OnCloseButtonClick() override;    // does nothing until the close button is visible

private:
    struct Content
    {
        RewardInfo reward;
        bool isNew = false;    // the player's first piece of an animal or a costume item
    };

    void ShowNextCostumeChest();
    Task _open();
    Task _showCards();
    void ShowButtons();

    size_t SlotOf(size_t index) const { return _contents.size() == 1 ? 1 : index; }    // a single reward goes into the middle slot

    ChestType _chestType = ChestType::PremiumChest;
    std::vector<CostumeChestRewardInfo> _costumeChests;    // the costume chests still to be shown
    bool _isCostumeChest = false;
    bool _isTouchAble = false;    // true while waiting for the tap that shows the cards
    std::vector<Content> _contents;
};
