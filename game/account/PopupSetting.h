#pragma once

#include "engine/ui/CheckBox.h"
#include "engine/ui/Tab.h"
#include "game/ui/Popup.h"

// Behind the gear: the player's options, and on its second page whose garden this is and where it is kept. What one can open from here is
// on its tiles (SettingTiles.cpp); other features add theirs in the zone HudZone::SettingTiles.
class PopupSetting : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    void Init();

    // Options. Each counts at once.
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
    Ref<Object> gpgsLoginLabel, gpgsLogoutLabel;                // what the button does now
    Ref<Object> saveLoadButtonPivot, disSaveLoadButtonPivot;    // the cloud's buttons, and how they look to a guest

    void OnGPGSLoginButtonClick();
    void OnSaveToCloudButtonClick();
    void OnLoadFromCloudButtonClick();
    void OnDeleteUserButtonClick();

    void OnCopyClipboardButtonClick();

    // Pages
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
