#pragma once

#include "game/ui/Popup.h"

// The help desk: asks it something, or whether something is waiting there.
class PopupInquire : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    Ref<Object> checkButton, inquiryButton;

    void Init();

    void OnInquiryButtonClick();
    void OnCheckMyInquiryButtonClick();
};
