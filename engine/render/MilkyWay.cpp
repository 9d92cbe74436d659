#include "engine/render/MilkyWay.h"

LAYOUT(MilkyWay, exposure);
