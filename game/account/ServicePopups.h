#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "game/core/MyDeviceTime.h"
#include "game/ui/Popup.h"

// The first choice of how to play: with the platform's account or as a guest.
class PopupLogin : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None};

    Ref<Object> guestButton, goOnButton;

    void Init();

    void OnPlatformButtonClick();
    void OnGuestButtonClick();
    void OnHelpButtonClick();

    void OnCloseButtonClick() override {}    // one has to choose
};

// Tells that the servers rest, and for how long.
class PopupMaintenance : public Popup
{
public:
    Ref<Label> remainTimeLabel;

    void Init(Ticks maintenanceTime);

    void OnOkButtonClick();

private:
    void UpdateUI();

    Ticks _maintenanceTime = 0;
};

// Tells that there is a new version.
class PopupUpdate : public Popup
{
public:
    void OnUpdateHelpButtonClick();
    void OnOkButtonClick();

    void OnCloseButtonClick() override { OnOkButtonClick(); }
};

class PopupLanguage;

// One language of the choice.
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

// Chooses the interface's language.
class PopupLanguage : public Popup
{
public:
    static Ref<PopupLanguage> instance;

    Ref<Grid> languageButtons;
    std::string changeLanguage;    // chosen on the screen, not yet taken

    void Init();

    void UpdateUI();
    void OnChangeButtonClick();
};
