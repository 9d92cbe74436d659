#pragma once

#include "engine/Std.h"

// A duration in units of 100 nanoseconds, or a point in time: the duration since 0001-01-01 00:00.
using Ticks = int64_t;

constexpr Ticks TicksPerSecond = 10'000'000;
constexpr Ticks TicksPerMinute = 60 * TicksPerSecond;
constexpr Ticks TicksPerHour = 60 * TicksPerMinute;
constexpr Ticks TicksPerDay = 24 * TicksPerHour;

// The game's clock. All game code gets the time from here, so that tests and fast simulations can control it everywhere.
class Clock
{
public:
    // Game time, which advances once per frame. Scaled values are multiplied by the time scale.
    static double DeltaTime();            // duration of this frame in seconds, scaled
    static double UnscaledDeltaTime();    // duration of this frame in seconds
    static double Time();                 // sum of DeltaTime since the game started
    static double UnscaledTime();         // sum of UnscaledDeltaTime since the game started
    static int64_t FrameCount();          // number of frames since the game started
    static double TimeScale();            // 1 is normal speed, 0 stops scaled time
    static void SetTimeScale(double scale);

    // Device time, which also advances while the game is paused.
    static double SecondsSinceBoot();    // advances even while the device is asleep
    static Ticks UtcNow();
    static Ticks LocalNow();
    static Ticks UtcOffset();    // local time minus UTC

    // Advances game time by one frame. If the device's clock is simulated, it advances by the same amount.
    static void BeginFrame(double seconds);

    // Replaces the device's clock with a simulated one, which advances only in BeginFrame and Skip.
    static void Simulate(Ticks utcNow, Ticks utcOffset = 0);
    static void Skip(double seconds);
    static void SetSimulatedUtc(Ticks utcNow);    // as if the player had changed the device's date and time
    static bool IsSimulated();
    static void Reset();    // sets game time to 0 and the time scale to 1
};

// A date and a time of day.
struct DateTime
{
    int Year = 1, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;

    static DateTime FromTicks(Ticks ticks);
    Ticks ToTicks() const;    // values outside their range carry over: 32 January becomes 1 February
    int DayOfWeek() const;    // 0 is Sunday

    bool operator==(const DateTime&) const = default;
    auto operator<=>(const DateTime&) const = default;
};
