#pragma once

// What counts for a day begins anew when the garden first sees it: at a start, or at midnight.
class DailyReset
{
public:
    // True on a day that the garden hasn't seen yet, whichever way the calendar was turned.
    static bool CheckCommonNewDay();
};
