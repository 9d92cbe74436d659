#pragma once

#include "engine/base/Clock.h"
#include "game/core/GameTypes.h"

// What the player owns, piece by piece. Lists of SaveUserInfo hold them; "None" is the id of nothing.

struct GotConstellationInfo
{
    std::string Id;
    bool IsOpen = false;
    int Level = 0;
    int LabCount = 0;    // lab levels that it has
    int LabLevel = 0;    // and those reached
    double OpenValue = 0;
    double LevelUpValue = 0;

    FIELDS(Id, IsOpen, Level, LabCount, LabLevel, OpenValue, LevelUpValue)
};

struct GotPlanetInfo
{
    std::string Id;
    bool IsOpen = false;

    FIELDS(Id, IsOpen)
};

struct GotAreaInfo
{
    std::string Id;
    bool IsOpen = false;
    int Level = 0;
    double OpenValue = 0;
    double LevelUpValue = 0;       // of the next level
    double IncLevelUpValue = 0;    // how that grows
    std::string UnLockArea;
    int UnLockCount = 0;

    FIELDS(Id, IsOpen, Level, OpenValue, LevelUpValue, IncLevelUpValue, UnLockArea, UnLockCount)
};

// A material that a human has gathered and that waits to be taken.
struct HumanMaterialInfo
{
    int Seq = 0;
    std::string Id;
    int Cnt = 0;
    bool Is2X = false;

    FIELDS(Seq, Id, Cnt, Is2X)
};

struct GotHumanInfo
{
    std::string Id;
    int Level = 0;
    std::string ToolEquipId = "None";
    std::string ClothesEquipId = "None";
    std::string AccEquipId = "None";
    bool IsOpen = false;
    double LevelUpValue = 0;
    double IncLevelUpValue = 0;
    Ticks InteractionTicks = 0;
    int MaxLevel = 0;
    int JobLv = 0;    // 0 has no job yet
    int JobExp = 0;
    Ticks GetMatTicks = 0;
    int AddSlotCnt = 0;
    std::vector<HumanMaterialInfo> MatList;

    FIELDS(Id, Level, ToolEquipId, ClothesEquipId, AccEquipId, IsOpen, LevelUpValue, IncLevelUpValue, InteractionTicks, MaxLevel, JobLv,
           JobExp, GetMatTicks, AddSlotCnt, MatList)
};

struct ConstellationLabInfo
{
    std::string Id;
    int Level = 0;

    FIELDS(Id, Level)
};

// One animal that stands in the world.
struct GotAnimalInfo
{
    std::string AnimalId;
    Vector3 Position{0};

    FIELDS(AnimalId, Position)
};

// A kind of animal in the collection.
struct GotUIAnimalInfo
{
    std::string AnimalId;
    bool IsOpen = false;
    int Level = 0;
    int Count = 0;        // called into the world
    int KeepCount = 0;    // set aside from it

    FIELDS(AnimalId, IsOpen, Level, Count, KeepCount)
};

struct GotHumanEquipInfo
{
    std::string Id;
    std::string HumanId;
    int Level = 0;
    int Count = 0;    // pieces collected towards opening and levels
    bool IsOpen = false;
    bool IsGetGem = false;

    FIELDS(Id, HumanId, Level, Count, IsOpen, IsGetGem)
};

struct SaveAchieveInfo
{
    AchieveType Type{};
    int Step = 0;    // from 1
    int Progress = 0;
    int ClearValue = 0;
    bool IsComplete = false;

    FIELDS(Type, Step, Progress, ClearValue, IsComplete)
};

struct GotNoticeInfo
{
    NoticeType Type{};
    std::string SubInfo1;
    std::string SubInfo2;
    ::RewardInfo RewardInfo;
    int Index = 0;

    FIELDS(Type, SubInfo1, SubInfo2, RewardInfo, Index)
};

// A human's skill that runs or cools down.
struct CurrentHumanSkillInfo
{
    std::string Id;
    std::string HumanId;
    BuffType Type1{};
    BuffTarget Target1{};
    double Value1 = 0;
    BuffType Type2{};
    BuffTarget Target2{};
    double Value2 = 0;
    bool isRunning = false;
    bool isCool = false;
    Ticks startTime = 0;
    Ticks startCoolTime = 0;

    FIELDS(Id, HumanId, Type1, Target1, Value1, Type2, Target2, Value2, isRunning, isCool, startTime, startCoolTime)
};

// A buff in force from something owned.
struct CurrentApplyBuffInfo
{
    std::string Id;
    ::BaseBuffType BaseBuffType{};
    std::string SubInfo1;
    std::string SubInfo2;
    BuffType Type{};
    BuffTarget Target{};
    double Value = 0;

    FIELDS(Id, BaseBuffType, SubInfo1, SubInfo2, Type, Target, Value)
};

struct GotMaterialInfo
{
    std::string Id;
    int Cnt = 0;

    FIELDS(Id, Cnt)
};

struct MakingInfo
{
    std::string Id;    // of the recipe
    Ticks Time = 0;    // of its start

    FIELDS(Id, Time)
};

// What was noted about a day, a season or a festival that isn't now: see PeriodNotes.
struct PeriodNotesPage
{
    std::string Id;    // of its kind
    Ticks Time = 0;    // within it
    std::vector<std::string> Notes;

    FIELDS(Id, Time, Notes)
};

struct GotMakingObjInfo
{
    bool IsHide = false;
    std::string Id;
    Vector3 Pos{0};
    Vector3 Rot{0};    // degrees
    Vector3 Scale{1};

    FIELDS(IsHide, Id, Pos, Rot, Scale)
};

// Of what one of these lists holds under an id; 0 without it
int LevelOf(const auto& owned, std::string_view id)
{
    const auto found = std::ranges::find(owned, id, [](const auto& one) -> std::string_view { return one.Id; });
    return found == owned.end() ? 0 : found->Level;
}
