#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Popup.h"

// A popup that is one list, as a box of the style "list" gives it.
class ListPopup : public Popup
{
public:
    Ref<MySuperScrollListWrapper> wrapper;
};
