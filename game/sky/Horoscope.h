#pragma once

#include "engine/tasks/Task.h"

// What the stars say today about one figure of the zodiac. It is asked for once a day and kept.
class Horoscope
{
public:
    static bool IsOpen();    // a lab has unlocked it, and the server doesn't hold it back

    static void Show();    // the player chooses a figure first
    static void Choose(const std::string& constellationId);

private:
    static Task _read(std::string constellationId);
};
