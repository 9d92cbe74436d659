#pragma once

#include "engine/base/Clock.h"
#include "game/core/GameTypes.h"

// The elements of the lists in SaveUserInfo. Most of them are things that the player owns. The id "None" means that there is no item, no
// character and so on. The prices are only copies; what the game charges is in the tables.

// A constellation that the player has opened or can now open.
struct GotConstellationInfo
{
    std::string Id;
    bool IsOpen = false;        // the player has paid for the constellation
    int Level = 0;              // 1 if the constellation is open, otherwise 0; ConstellationLabInfo has the level of its lab
    int LabCount = 0;           // number of levels in its lab
    int LabLevel = 0;           // a copy of ConstellationLabInfo::Level, for older versions of the game
    double OpenValue = 0;       // price of opening the constellation, in stars
    double LevelUpValue = 0;    // price of the next lab level, in stars; the game doesn't charge it

    FIELDS(Id, IsOpen, Level, LabCount, LabLevel, OpenValue, LevelUpValue)
};

struct GotPlanetInfo
{
    std::string Id;
    bool IsOpen = false;    // the player has paid for the planet

    FIELDS(Id, IsOpen)
};

struct GotAreaInfo
{
    std::string Id;
    bool IsOpen = false;    // the player has paid for the area
    int Level = 0;
    double OpenValue = 0;          // price of opening the area, in hearts
    double LevelUpValue = 0;       // price of level 2, in stars
    double IncLevelUpValue = 0;    // price increase per further level, in percent
    std::string UnLockArea;        // the area that had to reach level UnLockCount to unlock this one
    int UnLockCount = 0;

    FIELDS(Id, IsOpen, Level, OpenValue, LevelUpValue, IncLevelUpValue, UnLockArea, UnLockCount)
};

// A material that a character has gathered, but the player hasn't collected yet.
struct HumanMaterialInfo
{
    int Seq = 0;    // identifies the material in the character's MatList
    std::string Id;
    int Cnt = 0;
    bool Is2X = false;    // true for bonus material, which the character spent no time gathering

    FIELDS(Seq, Id, Cnt, Is2X)
};

// One of the twelve characters.
struct GotHumanInfo
{
    std::string Id;
    int Level = 0;
    std::string ToolEquipId = "None";    // ids of the costume items that the character is wearing
    std::string ClothesEquipId = "None";
    std::string AccEquipId = "None";
    bool IsOpen = false;           // the character lives on the island
    double LevelUpValue = 0;       // price of level 2, in hearts
    double IncLevelUpValue = 0;    // price increase per further level, in percent
    Ticks InteractionTicks = 0;    // when the character can next interact with an animal
    int MaxLevel = 0;
    int JobLv = 0;            // 0 if the character has no job
    int JobExp = 0;           // total experience in the job, over all its levels
    Ticks GetMatTicks = 0;    // when the character started gathering the current material
    int AddSlotCnt = 0;       // extra material slots that the player has bought
    std::vector<HumanMaterialInfo> MatList;

    FIELDS(Id, Level, ToolEquipId, ClothesEquipId, AccEquipId, IsOpen, LevelUpValue, IncLevelUpValue, InteractionTicks, MaxLevel, JobLv,
           JobExp, GetMatTicks, AddSlotCnt, MatList)
};

struct ConstellationLabInfo
{
    std::string Id;    // the constellation's id
    int Level = 0;     // number of lab levels that the player has completed

    FIELDS(Id, Level)
};

// An animal on the island. An empty id marks a free slot, which the next animal takes.
struct GotAnimalInfo
{
    std::string AnimalId;
    Vector3 Position{0};

    FIELDS(AnimalId, Position)
};

// A species of animal in the player's collection.
struct GotUIAnimalInfo
{
    std::string AnimalId;
    bool IsOpen = false;
    int Level = 0;
    int Count = 0;        // pieces collected towards unlocking the animal, then towards its next level
    int KeepCount = 0;    // animals of this species that the player has removed from the island, and can bring back

    FIELDS(AnimalId, IsOpen, Level, Count, KeepCount)
};

// A costume item.
struct GotHumanEquipInfo
{
    std::string Id;
    std::string HumanId;    // the character wearing the item; "None" if nobody is
    int Level = 0;
    int Count = 0;    // pieces collected towards unlocking the item, then towards its next level
    bool IsOpen = false;
    bool IsGetGem = false;    // the player has collected the gems for finding the item

    FIELDS(Id, HumanId, Level, Count, IsOpen, IsGetGem)
};

// The player's progress in one achievement, which has several steps.
struct SaveAchieveInfo
{
    AchieveType Type{};
    int Step = 0;               // the current step, counted from 1
    int Progress = 0;           // how many times the player has performed the action, not counting earlier steps
    int ClearValue = 0;         // the Progress that completes the step
    bool IsComplete = false;    // the reward for the final step has been collected

    FIELDS(Type, Step, Progress, ClearValue, IsComplete)
};

// A notice at the side of the screen.
struct GotNoticeInfo
{
    NoticeType Type{};
    std::string SubInfo1;    // id of what the notice is about; "None" for the season pass
    std::string SubInfo2;    // number of the area upgrade or lab step whose reward is waiting, such as "3"; otherwise "None"
    ::RewardInfo RewardInfo;
    int Index = 0;    // identifies the notice

    FIELDS(Type, SubInfo1, SubInfo2, RewardInfo, Index)
};

// A character's skill that is active or cooling down.
struct CurrentHumanSkillInfo
{
    std::string Id;    // the skill's id
    std::string HumanId;
    BuffType Type1{};
    BuffTarget Target1{};
    double Value1 = 0;
    BuffType Type2{};
    BuffTarget Target2{};
    double Value2 = 0;
    bool isRunning = false;
    bool isCool = false;        // the skill is cooling down
    Ticks startTime = 0;        // when the skill was activated
    Ticks startCoolTime = 0;    // when the skill began to cool down

    FIELDS(Id, HumanId, Type1, Target1, Value1, Type2, Target2, Value2, isRunning, isCool, startTime, startCoolTime)
};

// A buff from something that the player owns. This record only serves to display the buff; BuffRules calculates its effect.
struct CurrentApplyBuffInfo
{
    std::string Id;
    ::BaseBuffType BaseBuffType{};
    std::string SubInfo1;    // id of the area, animal, costume item, constellation or decoration that grants the buff
    std::string SubInfo2;    // displayed with the buff, such as "Lv 10"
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

// A crafting slot in use.
struct MakingInfo
{
    std::string Id;    // the recipe's id
    Ticks Time = 0;    // when crafting started

    FIELDS(Id, Time)
};

// Values from a past day, season or event, such as the points that the player earned in it; see PeriodNotes.
struct PeriodNotesPage
{
    std::string Id;                    // the kind of period, such as "Season"
    Ticks Time = 0;                    // any time within the period, to tell this year's event from last year's
    std::vector<std::string> Notes;    // the values as JSON

    FIELDS(Id, Time, Notes)
};

// A crafted decoration on the island.
struct GotMakingObjInfo
{
    bool IsHide = false;    // the player has hidden the decoration
    std::string Id;
    Vector3 Pos{0};
    Vector3 Rot{0};    // degrees
    Vector3 Scale{1};

    FIELDS(IsHide, Id, Pos, Rot, Scale)
};

// Returns the Level of the record with this id, or 0 if the list has no such record.
int LevelOf(const auto& owned, std::string_view id)
{
    const auto found = std::ranges::find(owned, id, [](const auto& record) -> std::string_view { return record.Id; });
    return found == owned.end() ? 0 : found->Level;
}
