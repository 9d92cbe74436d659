#pragma once

#include "engine/sound/Mixer.h"

// The game's sound clips, and the device that plays them.
class Sounds
{
public:
    // Opens the sound device. Returns false if there is none; the game then runs without sound.
    static bool OpenDevice();
    static Mixer* Device();    // `nullptr` if no device is open

    struct Sound
    {
        Mixer::Clip clip;
        double seconds = 0;
    };

    // Returns the sound from sounds/NAME.ogg or music/NAME.ogg. If neither exists, logs an error and returns a sound whose `seconds` is 0.
    static const Sound& Find(std::string_view name);
};
