#pragma once

#include "game/ui/Popup.h"

// What chests hold.
class PopupChestInfo : public Popup
{
};
