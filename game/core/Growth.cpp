#include "game/core/Growth.h"

#include "game/core/GameData.h"
#include "game/core/MyUtils.h"

namespace
{
constexpr size_t MostRings = 365;    // a device that lies in a drawer for longer asks once too often

// Some hearts and stars come by themselves. Whoever has saved ten times as many would miss them.
std::string DigitsOf(double purse)
{
    return std::to_string(static_cast<int>(std::log10(std::max(purse, 1.0))));
}

std::string DigestOf(const SaveUserInfo& garden)
{
    return MyUtils::GetMD5Hash(GameData::Snapshot(garden) + DigitsOf(garden.Heart) + " " + DigitsOf(garden.Star));
}
}

void Growth::BeginEvening(SaveUserInfo& garden)
{
    auto& [rings, digest] = garden.Growth;
    const bool isOlderGames = digest.empty() && !rings.empty();    // who knows what has grown since its last copy
    std::erase_if(rings, [](const GrowthRing& ring) { return ring.Width == 0; });
    rings.insert(rings.begin(), {MyUtils::NewGuid().substr(0, 13), isOlderGames ? 1 : 0});
    rings.resize(std::min(rings.size(), MostRings));
    digest = DigestOf(garden);
}

void Growth::Measure(SaveUserInfo& garden)
{
    if (garden.Growth.RingList.empty())
        BeginEvening(garden);
    const std::string digest = DigestOf(garden);
    if (std::exchange(garden.Growth.Digest, digest) != digest)
        ++garden.Growth.RingList.front().Width;
}

bool Growth::Includes(const Growth& other) const
{
    const auto newest = std::ranges::find_if(other.RingList, [](const GrowthRing& ring) { return ring.Width > 0; });
    const auto isSame = [&](const GrowthRing& ring) { return ring.Evening == newest->Evening && ring.Width >= newest->Width; };
    return newest == other.RingList.end() || std::ranges::any_of(RingList, isSame);
}

void Growth::TakePlaceOf(const Growth& other)
{
    ++RingList.front().Width;    // newer than either
    for (const GrowthRing& ring : std::views::reverse(other.RingList))
    {
        const auto own = std::ranges::find(RingList, ring.Evening, &GrowthRing::Evening);
        if (own == RingList.end())
            RingList.insert(RingList.begin() + 1, ring);
        else
            own->Width = std::max(own->Width, ring.Width);
    }
}
