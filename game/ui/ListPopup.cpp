#include "game/ui/ListPopup.h"

LAYOUT(ListPopup, wrapper);
