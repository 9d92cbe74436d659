#pragma once

#include "engine/ui/Grid.h"
#include "engine/ui/Islet.h"
#include "engine/ui/Sprite.h"
#include "game/sky/MoonAgeRules.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// The player's collection of the 29 Moon phases. Tonight's phase is free; missed ones cost gems. See MoonAgeRules.
class PopupMoonAge : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::Save};
    static Ref<PopupMoonAge> instance;

    Ref<Grid> grid;
    Ref<Countdown> timeLabel;
    Ref<Label> countLabel;

    void Init();
    void UpdateUI();
    void Collect(int moonAge);
    void OnInfoButtonClick();

private:
    Task _collect(int moonAge);
};

// A Moon phase in the collection.
class MoonAgeListItem : public Component
{
public:
    Ref<Label> titleLabel;
    Ref<Sprite> phaseSprite;
    Ref<Object> checkObj, noticeObj, glowObj, priceObj;

    void Init(int moonAge);
    void OnMoonAgeListItemClick();

private:
    int _moonAge = 0;
};

// A confirmation popup for buying a missed phase with gems.
class PopupMoonAgePurchase : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<Sprite> phaseSprite;
    Ref<PriceButton> purchaseButton;

    void Init(int moonAge);

    void OnPurchageButtonClick() { Close(true); }
};

// A popup with the costume that the player gets for collecting all 29 phases. It can be opened as a preview, and opens again when the
// player gets the costume.
class PopupMoonAgeDesc : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<Label> costumeLabel, descLabel;
    Ref<Grid> grid;
    Ref<Islet> islet;

    void Init(bool isWon);
};
