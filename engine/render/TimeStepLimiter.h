#pragma once

// How much of the time between two pictures the game lives through. A hitch slows it down for a moment; it does not make it jump. A machine that always
// takes so long shows the same play in fewer pictures, and everybody earns as much.
class TimeStepLimiter
{
public:
    double After(double seconds);    // since the last picture

private:
    double _usual = 0;    // seconds that a picture takes here
};
