#include "game/core/SaveLineage.h"

#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"
#include "game/tables/AreaTable.h"
#include "game/tables/HumanCharTable.h"

namespace
{
// A save remembers up to this many past sessions, as rings (see SaveLineageRing). If a copy of the save is older than all of them, the
// game can't tell that it is an earlier state, and asks the player which of the two to keep.
constexpr size_t MaxRings = 365;

std::string DigestOf(const SaveUserInfo& save)
{
    return MyUtils::GetMD5Hash(GameData::Snapshot(save));
}
}

void SaveLineage::BeginSession(SaveUserInfo& save)
{
    std::vector<SaveLineageRing>& rings = save.Growth.RingList;
    std::string& digest = save.Growth.Digest;
    // A save from an older version may have progress that was never uploaded, but its history doesn't show this. So give the new ring a
    // width, as if the player had made progress in this session. Otherwise, the cloud save would seem to be up to date.
    const bool isFromOlderVersion = digest.empty() && !rings.empty();
    std::erase_if(rings, [](const SaveLineageRing& ring) { return ring.Width == 0; });
    rings.insert(rings.begin(), {MyUtils::NewGuid().substr(0, 13), isFromOlderVersion ? 1 : 0});
    rings.resize(std::min(rings.size(), MaxRings));
    digest = DigestOf(save);
}

void SaveLineage::Measure(SaveUserInfo& save)
{
    if (save.Growth.RingList.empty())
        BeginSession(save);
    SaveLineage& growth = save.Growth;
    if (!growth.IsOutgrownBy(save))
        return;
    ++growth.RingList.front().Width;
    growth.Digest = DigestOf(save);
    growth.Heart = save.Heart;
    growth.Star = save.Star;
    growth.Time = MyDeviceTime::DateTimeNow();
}

// Players earn hearts and stars even while they are away, so having a few more isn't progress. But someone who has gained more than a
// month's income since the last measurement has been saving up, and would mind losing it. That income is calculated without buffs.
// Otherwise, the limit would be far too high late in the game, when buffs let players earn a normal month's income in a day or two.
bool SaveLineage::IsOutgrownBy(const SaveUserInfo& save) const
{
    constexpr int month = 30 * 24 * 3600;
    double hearts = Heart, stars = Star;
    for (const GotHumanInfo& human : save.GotHumanList)
        hearts += month * HumanCharTable::Instance()->HeartsPerSecond(human);
    for (const GotAreaInfo& area : save.GotAreaList)
        stars += month * AreaTable::Instance()->StarsPerSecond(area);
    return save.Heart > hearts || save.Star > stars || DigestOf(save) != Digest;
}

bool SaveLineage::HasAllOf(const SaveUserInfo& save, const SaveUserInfo& other)
{
    // Early versions stored no SecretId. If `other` has none, assume that it is a copy of `save`.
    const bool isSameSave = other.SecretId.empty() || save.SecretId == other.SecretId;
    return SaveLineage().Includes(other.Growth) || (isSameSave && save.Growth.Includes(other.Growth));
}

bool SaveLineage::Includes(const SaveLineage& other) const
{
    const auto newest = std::ranges::find_if(other.RingList, [](const SaveLineageRing& ring) { return ring.Width > 0; });
    const auto hasNewest = [&](const SaveLineageRing& ring) { return ring.Evening == newest->Evening && ring.Width >= newest->Width; };
    return newest == other.RingList.end() || std::ranges::any_of(RingList, hasNewest);
}
