#pragma once

#include "engine/base/Enum.h"

// The main camera's modes:
//
//     None           The camera is switching to another mode.
//     Intro          The camera appears in front of a target, then changes to TPS. Not used.
//     Default        The player drags the land or the sky.
//     TPS            The camera orbits a target, as in photo mode.
//     FPS            Not used.
//     Constellation  Not a camera mode. Makes ConstellationManager show all constellations, even those that the player hasn't opened.
//     Cinematic      The camera moves to a target, then changes to TPS, without switching input on or off.
//     Idle           The camera tours the island.
ENUM(CameraMode, None, Intro, Default, TPS, FPS, Constellation, Cinematic, Idle)
