#pragma once

#include "game/ui/PopupReward.h"

// The popup for the Halloween gift, a ghost costume that is available on one day only. The player owns the costume as soon as the popup
// opens.
class PopupEventReward : public PopupReward
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocally};

    Ref<Label> dateLabel;

    void Init();
};
