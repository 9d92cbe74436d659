#include "game/camera/PhotoTarget.h"

#include "engine/layout/Layout.h"

LAYOUT(PhotoTarget);
