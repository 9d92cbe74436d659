#include "engine/render/Lamp.h"

#include "engine/base/Clock.h"

LAYOUT(Lamp, colour, reach, strength, glow, flicker);

// The flicker is the sum of three sine waves of unrelated frequencies, so it looks irregular. The position is added to the time, so that
// neighbouring lamps don't flicker in step.
float Lamp::Strength() const
{
    const double time = Clock::Time() + Owner()->Position().x;
    const double wave = std::sin(time * 7.3) + std::sin(time * 11.9 + 1) + std::sin(time * 19.1 + 2);
    return strength * static_cast<float>(1 + flicker * wave * 0.12);
}
