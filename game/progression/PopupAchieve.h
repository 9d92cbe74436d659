#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Popup.h"

// The player's achievements, the next one to take on top.
class PopupAchieve : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};
    Ref<MySuperScrollListWrapper> wrapper;

    void Init();
};
