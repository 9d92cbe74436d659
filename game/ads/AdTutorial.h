#pragma once

// The tutorial for the first unicorn. An arrow leads the player to it, and the player gets its hearts without watching an ad.
class AdTutorial
{
public:
    static bool IsRunning();    // true from the mission that introduces ads until the player has taken the hearts
    static void End();
};
