#include "engine/render/ScatteredModels.h"

#include "engine/layout/Layout.h"

LAYOUT(ScatteredModels, reach, sway);
