#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Popup.h"

// A popup that consists of one list. Its layout uses a box with the style "list".
class ListPopup : public Popup
{
public:
    Ref<MySuperScrollListWrapper> wrapper;
};
