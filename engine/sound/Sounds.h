#pragma once

#include "engine/sound/Mixer.h"

// The clips of the game and the device that one hears them on.
class Sounds
{
public:
    // Before this, or without a device, all is silent: sources keep their time, and nothing is decoded.
    static bool OpenDevice();
    static Mixer* Device();    // nothing while silent

    struct Sound
    {
        Mixer::Clip clip;
        double seconds = 0;
    };

    // Of sounds/NAME.ogg or music/NAME.ogg; nothing in it when there is neither.
    static const Sound& Find(std::string_view name);
};
