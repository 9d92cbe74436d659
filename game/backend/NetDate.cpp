#include "game/backend/NetDate.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"

#include <cstdio>

namespace
{
bool IsRealDate(const DateTime& date)
{
    return date.Year >= 1 && date.Year <= 9999 && DateTime::FromTicks(date.ToTicks()) == date;
}
}

std::optional<NetDate> NetDate::Parse(std::string_view text)
{
    const std::string terminated(text);
    DateTime date;
    int read = 0;
    const char* rest = terminated.c_str();
    if (std::sscanf(rest, "%4d-%2d-%2d%n", &date.Year, &date.Month, &date.Day, &read) < 3 &&
        std::sscanf(rest, "%2d/%2d/%4d%n", &date.Month, &date.Day, &date.Year, &read) < 3)
        return {};
    rest += read;
    if ((*rest == 'T' || *rest == ' ') && std::sscanf(rest + 1, "%2d:%2d:%2d%n", &date.Hour, &date.Minute, &date.Second, &read) == 3)
        rest += 1 + read;
    if (!IsRealDate(date))
        return {};

    const std::string_view zone =
        std::string_view(rest).substr(*rest == '.' ? std::min(std::string_view(rest).find_first_of("Z+-"), strlen(rest)) : 0);
    int hours = 0, minutes = 0;
    if (zone == "Z")
        return NetDate{date.ToTicks() + Clock::UtcOffset()};
    if (std::sscanf(zone.data(), "%3d:%2d", &hours, &minutes) == 2)
        return NetDate{date.ToTicks() - (hours * 60 + (zone[0] == '-' ? -minutes : minutes)) * TicksPerMinute + Clock::UtcOffset()};
    return zone.empty() ? std::optional(NetDate{date.ToTicks()}) : std::nullopt;
}

std::optional<NetDate> NetDate::ParseHeader(std::string_view text)
{
    constexpr std::string_view days = "SunMonTueWedThuFriSat", months = "JanFebMarAprMayJunJulAugSepOctNovDec";
    const std::string terminated(text);
    std::array<char, 4> day{}, month{};
    DateTime date;
    int read = 0;
    const int count = std::sscanf(terminated.c_str(), "%3[A-Za-z], %2d %3[A-Za-z] %4d %2d:%2d:%2d GMT%n", day.data(), &date.Day,
                                  month.data(), &date.Year, &date.Hour, &date.Minute, &date.Second, &read);
    const size_t place = months.find(month.data());
    if (count != 7 || read != static_cast<int>(text.size()) || place == months.npos || place % 3 != 0)
        return {};
    date.Month = static_cast<int>(place / 3) + 1;
    if (!IsRealDate(date) || days.substr(3 * date.DayOfWeek(), 3) != day.data())
        return {};
    return NetDate{date.ToTicks() + Clock::UtcOffset()};
}

std::string NetDate::ToString() const
{
    const DateTime date = DateTime::FromTicks(ticks);
    return Format("{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}", date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Second);
}

bool JsonRule<NetDate>::Read(const JsonValue& json, NetDate& value)
{
    const std::optional<NetDate> date = json.Kind() == JsonValue::Type::Text ? NetDate::Parse(json.Text()) : std::nullopt;
    value = date.value_or(value);
    return date.has_value();
}
