#pragma once

#include "engine/base/Enum.h"

// What the camera is doing. Constellation is a way of looking at the sky: all of its figures, opened or not.
ENUM(CameraMode, None, Intro, Default, TPS, FPS, Constellation, Cinematic, Idle)
