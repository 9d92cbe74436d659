#include "engine/device/LocationService.h"

#include "engine/base/Clock.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/base/Settings.h"
#include "engine/device/Device.h"

#include <fstream>

namespace
{
ResetOnRestart<LocationService> current;

using Place = LocationService::Place;

// "+3733", "-00402" or "+515030": degrees, minutes and perhaps seconds.
float Angle(const std::string& text, size_t lengthOfDegrees)
{
    const float degrees = std::stof(text.substr(1, lengthOfDegrees)) + std::stof(text.substr(1 + lengthOfDegrees, 2)) / 60;
    return text.front() == '-' ? -degrees : degrees;
}

// The system lists its zones with their cities: "KR	+3733+12658	Asia/Seoul".
std::optional<Place> ReadCityOf(const std::string& timeZone)
{
    std::ifstream list("/usr/share/zoneinfo/zone.tab");
    for (std::string line; std::getline(list, line);)
    {
        std::istringstream columns(line);
        std::string country, place, zone;
        if (columns >> country >> place >> zone; country.starts_with('#') || zone != timeZone)
            continue;
        const size_t east = place.find_first_of("+-", 1);
        return Place{Angle(place, 2), Angle(place.substr(east), 3)};
    }
    return {};
}

// While the sky turns it asks in each frame.
std::optional<Place> CityOf(const std::string& timeZone)
{
    static std::map<std::string, std::optional<Place>> known;
    const auto [city, isNew] = known.try_emplace(timeZone);
    if (isNew)
        city->second = ReadCityOf(timeZone);
    return city->second;
}

// "52.5 13.4"
std::optional<Place> Chosen()
{
    Place place;
    std::istringstream setting(Settings::Get("device.place"));
    const bool isOnEarth =
        setting >> place.latitude >> place.longitude && std::abs(place.latitude) <= 90 && std::abs(place.longitude) <= 180;
    return isOnEarth ? std::optional(place) : std::nullopt;
}
}

LocationService& LocationService::Current()
{
    return *current;
}

Place LocationService::Guess()
{
    constexpr float usualLatitude = 40;    // and the clock knows about how far east it is
    const Place usual{usualLatitude, static_cast<float>(Clock::UtcOffset() / TicksPerMinute) / 4};
    const std::optional<Place> chosen = Chosen();
    return chosen ? *chosen : CityOf(Device::Current().timeZone).value_or(usual);
}

void LocationService::Start()
{
    _startedAt = Clock::UnscaledTime();
}

void LocationService::Stop()
{
    _startedAt.reset();
}

LocationService::Status LocationService::CurrentStatus() const
{
    if (!_startedAt)
        return Status::Stopped;
    if (Clock::UnscaledTime() < *_startedAt + timeToFind)
        return Status::Initializing;
    return canFind ? Status::Running : Status::Failed;
}
