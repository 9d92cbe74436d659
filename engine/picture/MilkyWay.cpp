#include "engine/picture/MilkyWay.h"

LAYOUT(MilkyWay, exposure);
