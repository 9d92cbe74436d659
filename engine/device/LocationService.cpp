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

// Parses an angle such as "+3733", "-00402" or "+515030". The sign is followed by the degrees (two digits for a latitude, three for a
// longitude), two digits for the minutes, and sometimes seconds, which are ignored.
float ParseAngle(const std::string& text, size_t degreeDigits)
{
    const float degrees = std::stof(text.substr(1, degreeDigits)) + std::stof(text.substr(1 + degreeDigits, 2)) / 60;
    return text.front() == '-' ? -degrees : degrees;
}

// Finds the location of a time zone's city in the system's time zone list, which has lines such as "KR	+3733+12658	Asia/Seoul".
std::optional<Place> ReadCityOf(const std::string& timeZone)
{
    std::ifstream list("/usr/share/zoneinfo/zone.tab");
    for (std::string line; std::getline(list, line);)
    {
        std::istringstream columns(line);
        std::string country, place, zone;
        if (columns >> country >> place >> zone; country.starts_with('#') || zone != timeZone)
            continue;
        const size_t longitude = place.find_first_of("+-", 1);
        return Place{ParseAngle(place, 2), ParseAngle(place.substr(longitude), 3)};
    }
    return {};
}

// Like ReadCityOf, but reads the list only once per time zone, because the sky needs the location in every frame while it rotates.
std::optional<Place> CityOf(const std::string& timeZone)
{
    static std::map<std::string, std::optional<Place>> known;
    const auto [city, isNew] = known.try_emplace(timeZone);
    if (isNew)
        city->second = ReadCityOf(timeZone);
    return city->second;
}

// Returns the location in the setting "device.place", such as "52.5 13.4", or nullopt if the setting isn't valid.
std::optional<Place> PlaceOfSettings()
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
    // If the city is unknown, use a latitude where many people live, and the longitude that matches the UTC offset, at 4 minutes per
    // degree.
    constexpr float commonLatitude = 40;
    const Place fallback{commonLatitude, static_cast<float>(Clock::UtcOffset() / TicksPerMinute) / 4};
    const std::optional<Place> setting = PlaceOfSettings();
    return setting ? *setting : CityOf(Device::Current().timeZone).value_or(fallback);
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
