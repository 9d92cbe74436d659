#pragma once

#include "engine/ui/CheckBox.h"
#include "engine/ui/Tab.h"
#include "game/ui/Popup.h"

// The settings: one page for options, and one for the account and its cloud save. The tiles below the options open other popups.
// SettingTiles.cpp defines most of these tiles; other features add their own with HudEntry::Add and the zone HudZone::SettingTiles.
class PopupSetting : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    void Init();

    // Options. Each takes effect immediately.
    Ref<CheckBox> bgmButtonObj, effectSountButtonObj, vibrationButtonObj, pushButtonObj;
    std::vector<Ref<Tab>> qualityButtonObj;
    Ref<Label> languageButtonLabel;

    void OnBgmButtonClick();
    void OnEffectSoundButtonClick();
    void OnVibrationButtonClick();
    void OnPushButtonClick();
    void OnQualityButtonClick(int quality);
    void OnLanguageButtonClick();

    // Account
    Ref<Label> userIdLabel, versionLabel;
    Ref<Object> gpgsLoginLabel, gpgsLogoutLabel;    // the buttons for signing in and out; only one of them is shown

    // The buttons that save to the cloud and load from it. While the player is signed out, grey buttons take their place. These sign the
    // player in before they save or load.
    Ref<Object> saveLoadButtonPivot, disSaveLoadButtonPivot;

    void OnGPGSLoginButtonClick();
    void OnSaveToCloudButtonClick();
    void OnLoadFromCloudButtonClick();
    void OnDeleteUserButtonClick();

    void OnCopyClipboardButtonClick();

    // Web pages
    Ref<Object> friendsButton;
    void OnTermsButtonClick();
    void OnPrivacyButtonClick();
    void OnFacebookButtonClick();
    void OnYouTubeButtonClick();

protected:
    void OnUpdate() override;

private:
    void UpdateUILanguage();
    void UpdateUIGraphicQuality();
    void UpdateLoginUI();
};
