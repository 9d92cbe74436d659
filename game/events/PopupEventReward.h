#pragma once

#include "game/ui/PopupReward.h"

// The sheet that everybody gets on one evening of the night of the sheets. It is the player's at once.
class PopupEventReward : public PopupReward
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocally};

    Ref<Label> dateLabel;

    void Init();
};
