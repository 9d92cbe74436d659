#pragma once

#include "engine/base/Clock.h"

namespace Dampening
{
// Returns the fraction of the remaining distance to cover in this frame, 0 to 1, so that the motion is the same at any frame rate. The
// higher `dampening` is, the faster the motion. A negative value covers the whole distance at once.
inline float ShareOf(float dampening)
{
    return dampening < 0 ? 1 : 1 - std::exp(-dampening * static_cast<float>(Clock::DeltaTime()));
}
}
