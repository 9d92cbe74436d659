#pragma once

#include "game/tables/ChestType.h"
#include "game/ui/PopupReward.h"

// A popup that opens a chest without the usual animation, and lists its contents.
class PopupChestReward : public PopupReward
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    void Init(ChestType type);
};
