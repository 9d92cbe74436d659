#include "game/core/SaveUpgrades.h"

#include "game/core/MyDeviceTime.h"
#include "game/core/SaveEnums.h"

namespace
{
using Step = void (*)(SaveUserInfo& info, const std::string& jsonString);

// What a list lacked in older records was made up for while reading: none of them is ever missing.
void OnlyCount(SaveUserInfo&, const std::string&) {}

void V1_ProtectedHeartStar(SaveUserInfo& info, const std::string& jsonString)
{
    const JsonValue json = JsonValue::Parse(jsonString).value_or(JsonValue());
    info.Star = json["Star"].Number(info.Star);
    info.Heart = json["Heart"].Number(info.Heart);
}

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

void V5_CashOverflow(SaveUserInfo& info, const std::string&)
{
    if (info.Cash > 50000 || info.Cash < 0)
        info.Cash = 5000;
}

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
    OnlyCount,    // tickets
    OnlyCount,    // rewards of the event attendance
    V4_HumanJobContents,
    V5_CashOverflow,
    OnlyCount,    // crafted objects
    V7_LimitEvent,
    OnlyCount,    // event mission 2
    OnlyCount,    // winter attendance
    OnlyCount,    // event mission 3
    OnlyCount,    // event mission 4
};

// Finds what is wrong anywhere in a record, whatever its fields are called. The limits are far above any honest play, and far enough below
// the ends of the types that sums and powers stay sound.
struct Repairs
{
    void operator()(std::string_view name, int& value) const
    {
        constexpr int mostLevels = 1'000'000, mostThings = 1'000'000'000;
        const bool isLevel = name.ends_with("Level") || name == "JobLv";
        if (name != "CurrWeekDay")    // its largest number means "over"
            value = std::clamp(value, 0, isLevel ? mostLevels : mostThings);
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

// Older games didn't note to which season or festival a state belongs: to one on the last day on which the garden was open.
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
    for (int back = 0; back < 12 && VelumeUtil::SeasonAt(info.SeasonTime).code != info.Season; ++back)    // nobody had asked since then
        info.SeasonTime = VelumeUtil::SeasonAt(info.SeasonTime).start - 1;
}

// Older games noted only which copy in the cloud a garden comes from.
void NoteOrigin(SaveUserInfo& info)
{
    if (info.Growth.RingList.empty())
        info.Growth.RingList = {{info.savedDateTime != 0 ? std::to_string(info.savedDateTime) : info.SecretId, 1}};
}

// Each once, from 1 to 29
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
    for (GotConstellationInfo& constellation : info.GotConstellationList)    // its lab's level is stored twice
    {
        const auto lab = std::ranges::find(info.ConstellationLabList, constellation.Id, &ConstellationLabInfo::Id);
        constellation.LabLevel = lab == info.ConstellationLabList.end() ? 0 : lab->Level;
    }
}
