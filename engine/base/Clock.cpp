/*
 * Keeps game time, which BeginFrame advances, and reads device time from the system's clocks or,
 * after Simulate, from a simulated device. BeginFrame passes its seconds on to Skip, so a
 * simulated device keeps pace with the frames. Nothing here ends a simulation: Reset restores only
 * the game time. DateTime converts between ticks and calendar dates through std::chrono, whose
 * days count from 1970.
 */
#include "engine/base/Clock.h"

#include "engine/base/ResetOnRestart.h"

#include <ctime>

namespace
{
// The days from 0001-01-01 to 1970-01-01: 1969 * 365 + 477 leap days = 719,162.
constexpr Ticks TicksAtUnixEpoch = 719'162 * TicksPerDay;

struct GameTime
{
    double deltaTime = 0;
    double time = 0;
    double unscaledDeltaTime = 0;
    double unscaledTime = 0;
    double scale = 1;
    int64_t frameCount = 0;
};

struct SimulatedDevice
{
    double secondsSinceBoot = 0;
    Ticks utc = 0;
    Ticks utcOffset = 0;
};

ResetOnRestart<GameTime> game;
std::optional<SimulatedDevice> simulated;
}

double Clock::DeltaTime()
{
    return game->deltaTime;
}

double Clock::UnscaledDeltaTime()
{
    return game->unscaledDeltaTime;
}

double Clock::Time()
{
    return game->time;
}

double Clock::UnscaledTime()
{
    return game->unscaledTime;
}

int64_t Clock::FrameCount()
{
    return game->frameCount;
}

double Clock::TimeScale()
{
    return game->scale;
}

void Clock::SetTimeScale(double scale)
{
    // A negative scale becomes 0, so scaling can stop time but not reverse it.
    game->scale = std::max(0.0, scale);
}

double Clock::SecondsSinceBoot()
{
    if (simulated)
        return simulated->secondsSinceBoot;

    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    return now.tv_sec + now.tv_nsec * 1e-9;
}

Ticks Clock::UtcNow()
{
    if (simulated)
        return simulated->utc;

    timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    return TicksAtUnixEpoch + now.tv_sec * TicksPerSecond + now.tv_nsec / 100;
}

Ticks Clock::LocalNow()
{
    return UtcNow() + UtcOffset();
}

Ticks Clock::UtcOffset()
{
    if (simulated)
        return simulated->utcOffset;

    const time_t now = time(nullptr);
    tm local;
    localtime_r(&now, &local);
    return local.tm_gmtoff * TicksPerSecond;
}

void Clock::BeginFrame(double seconds)
{
    ++game->frameCount;
    game->unscaledDeltaTime = seconds;
    game->unscaledTime += seconds;
    // Uses the scale as it is now, so a later SetTimeScale takes effect in the next frame. At
    // scale 0.5, a frame of 0.02 seconds adds 0.01 to the scaled time.
    game->deltaTime = seconds * game->scale;
    game->time += game->deltaTime;
    // Passes the unscaled seconds, so a simulated device's clock runs on even at scale 0.
    Skip(seconds);
}

void Clock::Simulate(Ticks utcNow, Ticks utcOffset)
{
    simulated = SimulatedDevice{.secondsSinceBoot = 1000, .utc = utcNow, .utcOffset = utcOffset};
}

void Clock::Skip(double seconds)
{
    if (!simulated)
        return;

    simulated->secondsSinceBoot += seconds;
    // Rounds to the nearest tick: 1/60 of a second becomes 166,667 ticks, not 166,666.
    simulated->utc += std::llround(seconds * TicksPerSecond);
}

void Clock::SetSimulatedUtc(Ticks utcNow)
{
    // Leaves secondsSinceBoot as it is, so intervals measured with it don't jump along with the
    // date.
    if (simulated)
        simulated->utc = utcNow;
}

bool Clock::IsSimulated()
{
    return simulated.has_value();
}

void Clock::Reset()
{
    *game = {};
}

DateTime DateTime::FromTicks(Ticks ticks)
{
    const std::chrono::sys_days day{std::chrono::days{ticks / TicksPerDay - TicksAtUnixEpoch / TicksPerDay}};
    const std::chrono::year_month_day date{day};
    // Fractions of a second are dropped. For example, 86,398 seconds become 23:59:58.
    const int seconds = static_cast<int>(ticks % TicksPerDay / TicksPerSecond);
    return {static_cast<int>(date.year()),
            static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day())),
            seconds / 3600,
            seconds / 60 % 60,
            seconds % 60};
}

Ticks DateTime::ToTicks() const
{
    // Counts months from year 0, so that Month can carry into Year: month 14 of 2026 gives 24,325,
    // which is year 2027 with remainder 1, February.
    const int months = Year * 12 + Month - 1;
    const std::chrono::year_month_day first{std::chrono::year{months / 12}, std::chrono::month{unsigned(months % 12 + 1)},
                                            std::chrono::day{1}};
    const int64_t days = std::chrono::sys_days{first}.time_since_epoch().count() + Day - 1;
    return TicksAtUnixEpoch + days * TicksPerDay + Hour * TicksPerHour + Minute * TicksPerMinute + Second * TicksPerSecond;
}

int DateTime::DayOfWeek() const
{
    return static_cast<int>((ToTicks() / TicksPerDay + 1) % 7);    // 0001-01-01 was a Monday
}
