#pragma once

// Converts the real time between two frames to game time. A single long frame is shortened, so that the game doesn't jump ahead.
// If all frames are long, they count in full, because players with slow devices would otherwise earn less than others.
class TimeStepLimiter
{
public:
    double After(double seconds);    // takes the real time since the last frame, and returns how far to advance the game, both in seconds

private:
    double _usual = 0;    // average length of recent frames, in seconds
};
