#include "game/sky/HomePlace.h"

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "game/core/PPManager.h"

#include <fstream>
#include <sstream>

namespace
{
// "+3733", "-00402" or "+515030": degrees, minutes and perhaps seconds.
float Angle(const std::string& text, size_t lengthOfDegrees)
{
    const float degrees = std::stof(text.substr(1, lengthOfDegrees)) + std::stof(text.substr(1 + lengthOfDegrees, 2)) / 60;
    return text.front() == '-' ? -degrees : degrees;
}

// The system lists its zones with their cities: "KR	+3733+12658	Asia/Seoul".
std::optional<HomePlace> CityOf(const std::string& timeZone)
{
    std::ifstream list("/usr/share/zoneinfo/zone.tab");
    for (std::string line; std::getline(list, line);)
    {
        std::istringstream columns(line);
        std::string country, place, zone;
        if (columns >> country >> place >> zone; country.starts_with('#') || zone != timeZone)
            continue;
        const size_t east = place.find_first_of("+-", 1);
        return HomePlace{Angle(place, 2), Angle(place.substr(east), 3)};
    }
    return {};
}
}

HomePlace HomePlace::Find()
{
    const HomePlace cached{PPManager::GetCachedLatitude(), PPManager::GetCachedLongitude()};
    if (cached.latitude != 0 || cached.longitude != 0)
        return cached;

    constexpr float usualLatitude = 40;    // and the clock knows about how far east it is
    const HomePlace usual{usualLatitude, static_cast<float>(Clock::UtcOffset() / TicksPerMinute) / 4};
    return CityOf(Device::Current().timeZone).value_or(usual);
}
