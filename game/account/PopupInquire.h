#pragma once

#include "game/backend/ResData.h"
#include "game/ui/Popup.h"

// The help desk: asks it something, or whether something is waiting there.
class PopupInquire : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};

    void OnInquiryButtonClick();
    void OnCheckMyInquiryButtonClick();
};
