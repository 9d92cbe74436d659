#pragma once

#include "tools/music/Score.h"

// Left, right, left … at 44,100 a second.
using Samples = std::vector<float>;

constexpr int SampleRate = 44100;

// Plays a piece: the whole loop, or a sound with its ringing.
Samples Play(const Piece& piece, const std::vector<Instrument>& instruments);

struct Level
{
    double loudness = -99;    // LUFS; of a short sound, its loudest moment
    double peak = 0;
};

Level Measure(std::span<const float> samples);
