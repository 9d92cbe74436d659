#include "engine/picture/Sown.h"

#include "engine/layout/Layout.h"

LAYOUT(Sown, reach, sway);
