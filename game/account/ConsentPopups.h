#pragma once

#include "engine/ui/Box.h"
#include "game/ui/Popup.h"

ENUM(GDPRPopupType,
     TitleSceneInit,       // the first request, in the title scene; if the player refuses, the game quits
     MainSceneInit,        // opened from the settings, so that the player can withdraw consent
     MainSceneDisagree)    // asks the player to confirm the withdrawal

// Asks the player for consent to data processing.
class PopupGDPR : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None};

    Ref<Object> titleSceneInitTypeTr, mainSceneInitTypeTr, mainSceneDisagreeTypeTr;

    void Init(GDPRPopupType type);

    void OnLearnMoreButtonClick();
    void OnAgreeButtonClick();
    void OnDisagreeButtonClick();

private:
    GDPRPopupType _gdprSceneType{};
};

// Asks the player to accept the terms of service and the privacy policy. Closes by itself once both are accepted.
class PopupEULA : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None};

    Ref<Object> AgreeServiceEULASprite, AgreePrivacyEULASprite;
    Ref<Box> AgreeServiceEULAButtonSprite, AgreePrivacyEULAButtonSprite;

    void OnTermsClick();
    void OnPrivacyClick();
    void OnAgreeServiceEULAButtonClick();
    void OnAgreePrivacyEULAButtonClick();

private:
    void Toggle(bool& isAgreed, Object& mark, Box& button);

    bool _isAgreeServiceEULA = false;
    bool _isAgreePrivacyEULA = false;
};
