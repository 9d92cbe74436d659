#include "engine/ui/WorldCanvas.h"

LAYOUT(WorldCanvas);
