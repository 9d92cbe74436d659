#include "engine/ui/Islet.h"

LAYOUT(Islet, figure, headroom);
