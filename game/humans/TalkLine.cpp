#include "game/humans/TalkLine.h"

#include "engine/base/Value.h"
#include "game/core/ObserverLocation.h"
#include "game/core/PPManager.h"
#include "game/core/Tonight.h"

namespace
{
TalkTime SeasonOf(int month)
{
    constexpr float tropics = 23.5f;
    const float latitude = ObserverLocation::Find().latitude;
    const int quarter = (month + (latitude < 0 ? 6 : 0)) % 12 / 3;    // 0 is winter: December to February, or June to August in the south
    return std::abs(latitude) < tropics ? TalkTime::Always
                                        : std::array{TalkTime::Winter, TalkTime::Spring, TalkTime::Summer, TalkTime::Autumn}[quarter];
}
}

const std::vector<TalkLine> TalkLine::Anywhere{{1}, {2}, {3}};

bool TalkLine::IsTrueNow() const
{
    const DateTime now = DateTime::FromTicks(MyDeviceTime::DateTimeNow());
    const int moon = Tonight::Moon();
    switch (time)
    {
    case TalkTime::Always:
        return true;
    case TalkTime::Early:
        return now.Hour >= 5 && now.Hour < 10;
    case TalkTime::Late:
        return now.Hour >= 23 || now.Hour < 4;
    case TalkTime::ThinMoon:
        return (moon >= 2 && moon <= 5) || (moon >= 24 && moon <= 28);
    case TalkTime::FullMoon:
        return moon >= 14 && moon <= 16;
    default:
        return time == SeasonOf(now.Month);
    }
}

std::string TalkLine::Next(const std::string& humanId, std::span<const TalkLine> lines)
{
    std::string said = PPManager::Read<std::string>("SaidLines", "");    // text keys of all lines said so far, the most recent last
    const auto entry = [&](const TalkLine& line) { return Format("HumanCharTalk/{0}_Talk{1} ", humanId, line.number); };
    const auto order = [&](const TalkLine& line) { return said.find(entry(line)) + 1; };    // 0 if the line has never been said
    const std::string next = entry(*std::ranges::min_element(lines, {}, order));
    if (const size_t before = said.find(next); before != said.npos)
        said.erase(before, next.size());
    PPManager::Write("SaidLines", said + next);
    return next.substr(0, next.size() - 1);
}

size_t TalkLine::LastOf(const std::string& humanId)
{
    return PPManager::Read<std::string>("SaidLines", "").rfind(Format("HumanCharTalk/{0}_Talk", humanId)) + 1;
}

bool ParseValue(std::string_view text, TalkLine& line)
{
    const size_t blank = text.find(' ');
    return ParseValue(text.substr(0, blank), line.number) && (blank == text.npos || ParseValue(text.substr(blank + 1), line.time));
}
