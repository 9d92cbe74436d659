#include "game/core/SaveUpgrades.h"

#include "game/core/MyDeviceTime.h"
#include "game/core/SaveEnums.h"

namespace
{
using Step = void (*)(SaveUserInfo& info, const std::string& jsonString);

// The step for versions that only added fields. When an older save is read, these fields keep their default values.
void NoChange(SaveUserInfo&, const std::string&) {}

// The oldest saves store hearts and stars as plain numbers, not as Protected values.
void V1_ProtectedHeartStar(SaveUserInfo& info, const std::string& jsonString)
{
    const JsonValue json = JsonValue::Parse(jsonString).value_or(JsonValue());
    info.Star = json["Star"].Number(info.Star);
    info.Heart = json["Heart"].Number(info.Heart);
}

// For the version that added jobs and crafting. Characters at level 50 or above start with a job, and all crafting lists start empty.
void V4_HumanJobContents(SaveUserInfo& info, const std::string&)
{
    for (GotHumanInfo& human : info.GotHumanList)
    {
        human.MatList.clear();
        if (human.Level >= 50)
            human.JobLv = 1;
    }
    info.GotMatList.clear();
    info.GotRecipeList.clear();
    info.MakingList.clear();
    info.GotMakingObjList.clear();
    info.UsedCustomizeIdList.clear();
}

// Replaces impossible gem counts, which were caused by an overflow.
void V5_CashOverflow(SaveUserInfo& info, const std::string&)
{
    if (info.Cash > 50000 || info.Cash < 0)
        info.Cash = 5000;
}

// Renames the costume item hairpinribbon_0 to hairpinribbon_01. If the save has both, adds their pieces together.
void V7_LimitEvent(SaveUserInfo& info, const std::string&)
{
    std::vector<GotHumanEquipInfo>& equips = info.GotHumanEquipList;
    const auto old = std::ranges::find(equips, "hairpinribbon_0", &GotHumanEquipInfo::Id);
    if (old == equips.end())
        return;

    const auto kept = std::ranges::find(equips, "hairpinribbon_01", &GotHumanEquipInfo::Id);
    if (kept == equips.end())
    {
        old->Id = "hairpinribbon_01";
        return;
    }
    constexpr int unlockCount = 10;
    kept->Count += old->Count;
    if (kept->Count >= unlockCount && !kept->IsOpen)
    {
        kept->IsOpen = true;
        kept->Count -= unlockCount;
    }
    equips.erase(old);
}

constexpr std::array<Step, 11> steps{
    V1_ProtectedHeartStar,
    NoChange,    // new fields for tickets
    NoChange,    // new fields for the event gift calendar
    V4_HumanJobContents,
    V5_CashOverflow,
    NoChange,    // new fields for crafted objects
    V7_LimitEvent,
    NoChange,    // new fields for event mission 2
    NoChange,    // new fields for the winter gift calendar
    NoChange,    // new fields for event mission 3
    NoChange,    // new fields for event mission 4
};

// Corrects invalid values in the fields of a save. The limits are far above what a player can reach, but low enough that calculations with
// these values don't overflow.
struct Repairs
{
    void operator()(std::string_view name, int& value) const
    {
        constexpr int maxLevel = 1'000'000, maxCount = 1'000'000'000;
        const bool isLevel = name.ends_with("Level") || name == "JobLv";
        if (name != "CurrWeekDay")    // in this field, the maximum int is valid: it means that the week is over
            value = std::clamp(value, 0, isLevel ? maxLevel : maxCount);
    }

    void operator()(std::string_view, Ticks& value) const
    {
        constexpr Ticks year9999 = 9998 * 365 * TicksPerDay;
        value = std::clamp<Ticks>(value, 0, year9999);
    }

    void operator()(std::string_view, double& value) const
    {
        if (!std::isfinite(value))
            value = 0;
    }

    void operator()(std::string_view, Vector3& value) const
    {
        for (int axis = 0; axis < 3; ++axis)
            if (!(std::abs(value[axis]) < 10'000))
                value[axis] = 0;
    }

    void operator()(std::string_view name, ProtectedDouble& value) const
    {
        double plain = value;
        operator()(name, plain);
        value = plain;
    }

    template <class T>
    void operator()(std::string_view name, std::vector<T>& values) const
    {
        for (T& value : values)
            operator()(name, value);
    }

    template <class T>
    void operator()(std::string_view, T& value) const
    {
        if constexpr (Record<T>)
            ForEachField(value, *this);
        else if constexpr (std::is_enum_v<T>)
            value = EnumName(value).empty() ? T() : value;
    }
};

// Older versions stored event and season progress without a date. Sets any missing dates to the day on which the save was last played.
void DateNotes(SaveUserInfo& info)
{
    if (info.LastDay == 0)
        return;
    for (Ticks* time :
         {&info.EventMission1Time, &info.EventMission2Time, &info.EventMission3Time, &info.EventMission4Time, &info.EventMission2RewardTime,
          &info.EventAttendTime, &info.LimitEventAttendTime, &info.LimitEventPassAttendTime, &info.WinterEventAttendTime})
        *time = *time == 0 ? info.LastDay : *time;

    if (info.SeasonTime != 0)
        return;
    info.SeasonTime = info.LastDay;

    // The progress was made in the season whose sign is stored in `Season`. Older versions didn't update this field every day, so LastDay
    // may already be in a later season. Go back to the last season with the stored sign.
    for (int back = 0; back < 12 && VelumeUtil::SeasonAt(info.SeasonTime).code != info.Season; ++back)
        info.SeasonTime = VelumeUtil::SeasonAt(info.SeasonTime).start - 1;
}

// Gives a save from an older version, which stored no history, its first ring; see SaveLineage. If the save was uploaded, the ring's id is
// the time of the upload. The cloud save contains the same time, so the game recognises both as states of one save.
void NoteOrigin(SaveUserInfo& info)
{
    if (info.Growth.RingList.empty())
        info.Growth.RingList = {{info.savedDateTime != 0 ? std::to_string(info.savedDateTime) : info.SecretId, 1}};
}

// Removes duplicate ages, and those outside the range from 1 to 29.
void KeepRealMoons(std::vector<int>& moonAges)
{
    std::set<int> seen;
    std::erase_if(moonAges, [&](int age) { return age < 1 || age > 29 || !seen.insert(age).second; });
}
}

int SaveUpgrades::Count()
{
    return static_cast<int>(steps.size());
}

void SaveUpgrades::Run(SaveUserInfo& info, const std::string& jsonString)
{
    for (int step = std::max(info.DocVer, 0); step < Count(); ++step)
    {
        steps[step](info, jsonString);
        info.DocVer = step + 1;
    }
}

void SaveUpgrades::Repair(SaveUserInfo& info)
{
    Repairs()("", info);
    DateNotes(info);
    NoteOrigin(info);
    KeepRealMoons(info.GotMoonAgeList);
    KeepRealMoons(info.PastMoonAgeList);
    for (GotConstellationInfo& constellation : info.GotConstellationList)    // restore LabLevel, which is a copy of the lab's Level
    {
        const auto lab = std::ranges::find(info.ConstellationLabList, constellation.Id, &ConstellationLabInfo::Id);
        constellation.LabLevel = lab == info.ConstellationLabList.end() ? 0 : lab->Level;
    }
}
