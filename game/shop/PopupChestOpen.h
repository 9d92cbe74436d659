#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/SpriteAnimation.h"
#include "game/shop/ChestRewardListItem.h"
#include "game/shop/RewardBundle.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// A chest bursts open, and what was in it turns into cards. All of it is the player's from the first moment on.
//
//     if (PopupChestOpen::Pay(ChestType::PremiumChest))
//         co_await Ask<PopupChestOpen>(ChestType::PremiumChest);
//
//     co_await Ask<PopupChestOpen>();    // the costume chests that RewardBundle gave last; nothing when there were none
class PopupChestOpen : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Own, .motion = Motion::None, .onClose = OnClose::Save};

    Ref<Islet> islet;
    Ref<Flash> burst;
    Ref<SparkleSpriteAni> sparkle;    // until it is touched
    Ref<Object> rays, touchLabelObj, closeButtonObj, nextButtonObj, oneMoreButtonObj;
    Ref<Label> oneMoreLabel;
    Ref<Sprite> oneMoreSprite;
    Ref<PriceButton> buyButton;
    std::vector<Ref<ResultSetItem>> resultSets;
    std::vector<Ref<ChestRewardListItem>> chestRewardListItems;

    void Init(ChestType type);    // it is paid
    void Init();

    static int Held(ChestType type);
    static int Price(ChestType type);

    // Takes a chest that the player has, or its price. False, with a word why, when there is neither.
    static bool Pay(ChestType type);

    void OnTouchScreen();
    void OnOneMoreButtonClick();
    void OnNextButtonClick();
    void OnCloseButtonClick() override;    // not before its button is there

private:
    struct Content
    {
        RewardInfo reward;
        bool isNew = false;
    };

    void ShowNextCostumeChest();
    Task _open();
    Task _showCards();
    void ShowButtons();

    size_t SlotOf(size_t place) const { return _contents.size() == 1 ? 1 : place; }    // one alone lies in the middle

    ChestType _chestType = ChestType::PremiumChest;
    std::vector<CostumeChestRewardInfo> _costumeChests;    // that are still closed
    bool _isCostumeChest = false;
    bool _isTouchAble = false;
    std::vector<Content> _contents;
};
