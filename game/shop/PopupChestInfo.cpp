#include "game/shop/PopupChestInfo.h"

LAYOUT(PopupChestInfo);
