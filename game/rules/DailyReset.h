#pragma once

// Resets everything that is counted per day. MainMenuManager checks for a new day when the game starts, and then every second.
class DailyReset
{
public:
    // If the player hasn't played today yet, resets the daily values and returns true. For each date, this happens only once, even if the
    // player sets the date back and forth.
    static bool CheckCommonNewDay();
};
