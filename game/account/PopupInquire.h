#pragma once

#include "game/ui/Popup.h"

// The customer support popup. One button opens the support website, the other collects any compensation that customer support has granted.
class PopupInquire : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<Object> checkButton, inquiryButton;

    void Init();

    void OnInquiryButtonClick();
    void OnCheckMyInquiryButtonClick();
};
