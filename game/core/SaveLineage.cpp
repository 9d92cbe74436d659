#include "game/core/SaveLineage.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"
#include "game/tables/AreaTable.h"
#include "game/tables/HumanCharTable.h"

namespace
{
constexpr size_t MostRings = 365;    // a device that lies in a drawer for longer asks once too often

std::string DigestOf(const SaveUserInfo& garden)
{
    return MyUtils::GetMD5Hash(GameData::Snapshot(garden));
}
}

void SaveLineage::BeginSession(SaveUserInfo& garden)
{
    std::vector<SaveLineageRing>& rings = garden.Growth.RingList;
    std::string& digest = garden.Growth.Digest;
    const bool isOlderGames = digest.empty() && !rings.empty();    // who knows what has grown since its last copy
    std::erase_if(rings, [](const SaveLineageRing& ring) { return ring.Width == 0; });
    rings.insert(rings.begin(), {MyUtils::NewGuid().substr(0, 13), isOlderGames ? 1 : 0});
    rings.resize(std::min(rings.size(), MostRings));
    digest = DigestOf(garden);
}

void SaveLineage::Measure(SaveUserInfo& garden)
{
    if (garden.Growth.RingList.empty())
        BeginSession(garden);
    SaveLineage& growth = garden.Growth;
    if (!growth.IsOutgrownBy(garden))
        return;
    ++growth.RingList.front().Width;
    growth.Digest = DigestOf(garden);
    growth.Heart = garden.Heart;
    growth.Star = garden.Star;
    growth.Time = MyDeviceTime::DateTimeNow();
}

// Hearts and stars come by themselves. Who has a month's more of them than when the garden last grew has saved them up, and would miss
// them: with all that is owned later they come so much faster that it is a day's or two.
bool SaveLineage::IsOutgrownBy(const SaveUserInfo& garden) const
{
    constexpr int month = 30 * 24 * 3600;
    double hearts = Heart, stars = Star;
    for (const GotHumanInfo& human : garden.GotHumanList)
        hearts += month * HumanCharTable::Instance()->HeartsPerSecond(human);
    for (const GotAreaInfo& area : garden.GotAreaList)
        stars += month * AreaTable::Instance()->StarsPerSecond(area);
    return garden.Heart > hearts || garden.Star > stars || DigestOf(garden) != Digest;
}

bool SaveLineage::HasAllOf(const SaveUserInfo& garden, const SaveUserInfo& other)
{
    const bool isSame = other.SecretId.empty() || garden.SecretId == other.SecretId;    // older games gave it late
    return SaveLineage().Includes(other.Growth) || (isSame && garden.Growth.Includes(other.Growth));
}

bool SaveLineage::Includes(const SaveLineage& other) const
{
    const auto newest = std::ranges::find_if(other.RingList, [](const SaveLineageRing& ring) { return ring.Width > 0; });
    const auto isSame = [&](const SaveLineageRing& ring) { return ring.Evening == newest->Evening && ring.Width >= newest->Width; };
    return newest == other.RingList.end() || std::ranges::any_of(RingList, isSame);
}
