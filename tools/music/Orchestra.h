#pragma once

#include "tools/music/Score.h"

// Interleaved stereo samples (left, right, left …), with SampleRate pairs per second.
using Samples = std::vector<float>;

constexpr int SampleRate = 44100;

// Renders a piece. A loop ends exactly after its last beat, so that it can repeat; any other piece lasts until it has faded out. Returns an
// empty vector if nothing can be heard.
Samples Play(const Piece& piece, const std::vector<Instrument>& instruments);

struct Level
{
    double loudness = -99;    // LUFS; for sounds shorter than five seconds, the loudest 0.4 seconds instead of the average
    double peak = 0;          // the largest absolute sample value
};

Level Measure(std::span<const float> samples);
