#pragma once

#include "engine/base/Enum.h"

ENUM(AreaId, None, Area1, Area2, Area3, Area4, Area5, Area6, Area7, Area8, Area9, Area10, Area11, Area12)
