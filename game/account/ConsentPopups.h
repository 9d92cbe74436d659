#pragma once

#include "engine/ui/Box.h"
#include "game/ui/Popup.h"

ENUM(GDPRPopupType,
     TitleSceneInit,       // the first consent: without it the game closes
     MainSceneInit,        // opened again from the settings
     MainSceneDisagree)    // confirms a withdrawal

// Asks for consent to data processing.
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

// Asks for agreement to the terms and to the privacy policy; it closes by itself once both are given.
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
