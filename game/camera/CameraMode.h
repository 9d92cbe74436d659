#pragma once

#include "engine/base/Enum.h"

// The main camera's modes:
//
//     None           The camera is switching to another mode.
//     Intro          The camera appears in front of a target, then changes to TPS. Not used.
//     Default        The player drags the land or the sky.
//     TPS            The camera orbits a target, as in photo mode.
//     FPS            Not used.
//     Constellation  Not used by the camera. Tells ConstellationManager to show even the constellations that the player hasn't opened.
//     Cinematic      Like TPS, but input stays off when the camera has arrived, so that the player can't disturb the cinematic.
//     Idle           The camera tours the island.
ENUM(CameraMode, None, Intro, Default, TPS, FPS, Constellation, Cinematic, Idle)
