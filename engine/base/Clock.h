#pragma once

#include "engine/Std.h"

// 100-nanosecond intervals since 0001-01-01 00:00.
using Ticks = int64_t;

constexpr Ticks TicksPerSecond = 10'000'000;
constexpr Ticks TicksPerMinute = 60 * TicksPerSecond;
constexpr Ticks TicksPerHour = 60 * TicksPerMinute;
constexpr Ticks TicksPerDay = 24 * TicksPerHour;

// The one source of time. Everything in the game reads it here, so a test or a fast run that turns it turns everything.
class Clock
{
public:
    // The game's own time
    static double DeltaTime();            // seconds of this frame, scaled
    static double UnscaledDeltaTime();    // seconds of this frame
    static double Time();                 // seconds played, scaled
    static double UnscaledTime();         // seconds played
    static int64_t FrameCount();          // frames drawn, also when nothing can be seen
    static double TimeScale();
    static void SetTimeScale(double scale);

    // The device's time
    static double SecondsSinceBoot();    // since the device was started; also runs while the game is paused
    static Ticks UtcNow();
    static Ticks LocalNow();
    static Ticks UtcOffset();    // what local time is ahead of UTC

    // Begins a frame of this length.
    static void BeginFrame(double seconds);

    // Puts a simulated device clock in place of the real one: it stands still but for frames and Skip.
    static void Simulate(Ticks utcNow, Ticks utcOffset = 0);
    static void Skip(double seconds);
    static void SetSimulatedUtc(Ticks utcNow);    // as when the player sets the device's clock
    static bool IsSimulated();
    static void Reset();    // a new run of the game; the device's time goes on
};

// A moment on the calendar.
struct DateTime
{
    int Year = 1, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;

    static DateTime FromTicks(Ticks ticks);
    Ticks ToTicks() const;    // days and hours beyond their range run on into the next
    int DayOfWeek() const;    // 0 is Sunday

    bool operator==(const DateTime&) const = default;
    auto operator<=>(const DateTime&) const = default;
};
