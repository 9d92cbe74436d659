#pragma once

#include "engine/ui/Grid.h"
#include "engine/ui/Islet.h"
#include "engine/ui/Sprite.h"
#include "game/sky/MoonAgeRules.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

// The Moons of the first month: tonight's is free, and a missed one waits.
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

// Asks whether a missed Moon is worth its gems.
class PopupMoonAgePurchase : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<Sprite> phaseSprite;
    Ref<PriceButton> purchaseButton;

    void Init(int moonAge);

    void OnPurchageButtonClick() { Close(true); }
};

// Who wears the costume that all 29 bring: before, and when it is the player's.
class PopupMoonAgeDesc : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<Label> costumeLabel, descLabel;
    Ref<Grid> grid;
    Ref<Islet> islet;

    void Init(bool isWon);
};
