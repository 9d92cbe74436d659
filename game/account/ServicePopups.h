#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "game/core/MyDeviceTime.h"
#include "game/ui/Popup.h"

// Asks the player whether to sign in to the platform or play without an account.
class PopupLogin : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None};

    Ref<Object> guestButton, goOnButton;    // only one of them is shown; both start the game without signing in

    void Init();

    void OnPlatformButtonClick();
    void OnGuestButtonClick();
    void OnHelpButtonClick();

    void OnCloseButtonClick() override {}    // does nothing, because the player must choose
};

// Tells the player that the servers are under maintenance, and for how much longer.
class PopupMaintenance : public Popup
{
public:
    Ref<Label> remainTimeLabel;

    void Init(Ticks maintenanceTime);    // `maintenanceTime` is when the maintenance ends

    void OnOkButtonClick();

private:
    void UpdateUI();

    Ticks _maintenanceTime = 0;
};

// Asks the player to install a newer version of the game.
class PopupUpdate : public Popup
{
public:
    void OnUpdateHelpButtonClick();
    void OnOkButtonClick();

    void OnCloseButtonClick() override { OnOkButtonClick(); }
};

class PopupLanguage;

// The button for one language in PopupLanguage.
class LanguageButton : public Component
{
public:
    Ref<Label> languageLabel;
    Ref<Box> buttonBgSprite;

    void Init(const std::string& language);
    void UpdateUI();
    void OnLanguageButtonClick();

private:
    std::string _language = "English";
};

// Lets the player choose the game's language.
class PopupLanguage : public Popup
{
public:
    static Ref<PopupLanguage> instance;

    Ref<Grid> languageButtons;
    std::string changeLanguage;    // the selected language; the game switches to it once the player confirms

    void Init();

    void UpdateUI();
    void OnChangeButtonClick();
};
