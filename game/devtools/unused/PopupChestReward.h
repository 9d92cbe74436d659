#pragma once

#include "game/tables/ChestType.h"
#include "game/ui/PopupReward.h"

// Opens a chest without any ado and lists what was in it: for the workshop.
class PopupChestReward : public PopupReward
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    void Init(ChestType type);
};
