#pragma once

#include "engine/base/Clock.h"

namespace Dampening
{
// How much of what is left goes in this frame; after a while the same has gone, however long frames are.
inline float ShareOf(float dampening)
{
    return dampening < 0 ? 1 : 1 - std::exp(-dampening * static_cast<float>(Clock::DeltaTime()));
}
}
