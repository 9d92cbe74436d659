#pragma once

#include "engine/tasks/Task.h"

// Today's horoscope for the zodiac sign that the player has chosen. The texts are downloaded from the server once a day and cached.
class Horoscope
{
public:
    static bool IsOpen();    // whether a lab has unlocked the horoscope and the server hasn't disabled it

    static void Show();                                        // asks for the player's sign first if none has been chosen yet
    static void Choose(const std::string& constellationId);    // stores the sign and shows its horoscope

private:
    static Task _show(std::string constellationId);
};
