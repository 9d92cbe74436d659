#include "game/backend/NetDate.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"

#include <cstdio>
#include <regex>

namespace
{
// Returns false for dates such as 31 February.
bool IsRealDate(const DateTime& date)
{
    return date.Year >= 1 && date.Year <= 9999 && DateTime::FromTicks(date.ToTicks()) == date;
}
}

std::optional<NetDate> NetDate::Parse(std::string_view text)
{
    static const std::regex form(R"((?:(\d{4})[-/](\d\d?)[-/](\d\d?)|(\d\d?)/(\d\d?)/(\d{4})))"          // year first, or month first
                                 R"((?:[T ](\d\d?):(\d\d)(?::(\d\d)(?:\.\d{1,9})?)?(?: ?([AP])M)?)?)"    // time
                                 R"( ?(?:(Z)|([+-])(\d\d):?(\d\d))?)",                                   // time zone
                                 std::regex::icase);
    std::match_results<std::string_view::const_iterator> found;
    if (!std::regex_match(text.begin(), text.end(), found, form))
        return ParseHeader(text);

    const auto number = [&](size_t part) { return found[part].matched ? std::stoi(found[part].str()) : 0; };
    DateTime date{number(1) + number(6), number(2) + number(4), number(3) + number(5), number(7), number(8), number(9)};
    if (found[10].matched)    // 12-hour clock
    {
        if (date.Hour < 1 || date.Hour > 12)
            return {};
        date.Hour = date.Hour % 12 + (std::toupper(*found[10].first) == 'P' ? 12 : 0);
    }
    if (!IsRealDate(date))
        return {};

    const bool hasZone = found[11].matched || found[12].matched;
    const int minutes = (number(13) * 60 + number(14)) * (found[12].str() == "-" ? -1 : 1);
    return NetDate{date.ToTicks() + (hasZone ? Clock::UtcOffset() - minutes * TicksPerMinute : 0)};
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
    const size_t monthStart = months.find(month.data());
    if (count != 7 || read != static_cast<int>(text.size()) || monthStart == months.npos || monthStart % 3 != 0)
        return {};
    date.Month = static_cast<int>(monthStart / 3) + 1;
    if (!IsRealDate(date) || days.substr(3 * date.DayOfWeek(), 3) != day.data())
        return {};
    return NetDate{date.ToTicks() + Clock::UtcOffset()};
}

std::string NetDate::ToString() const
{
    const DateTime date = DateTime::FromTicks(ticks);
    return Format("{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}", date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Second);
}

bool JsonConverter<NetDate>::Read(const JsonValue& json, NetDate& value)
{
    const std::optional<NetDate> date = NetDate::Parse(json.Text());
    value = date.value_or(NetDate{.isReadable = false});
    if (!date)
        MyDebug::LogError("> NetDate: expected a date such as 2026-12-24T20:00:00, found \"" + json.Text() + "\"");
    return true;    // otherwise one unreadable date would make the whole answer unreadable
}
