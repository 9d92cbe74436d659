#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/tables/HumanJobTable.h"

enum class HumanEquipType;

ENUM(EProgressState, None, Running, Full)    // of gathering: no job yet, a place is free, none is

// What somebody gave, and the place (`HumanMaterialInfo::Seq`) that it came from.
struct RefsRewardInfo
{
    ::RewardInfo RewardInfo;
    int Refs = 0;
};

// One of the folk as the player's record has them: what they wear, when they meet somebody again, their job and what they have gathered.
// It holds nothing but the name, so it is made wherever it is needed: HumanHelper("HumanCat1").JobLevel(). Whoever changes something saves.
class HumanHelper
{
public:
    explicit HumanHelper(std::string humanId = "None") : _humanId(std::move(humanId)) {}

    // Before anything else is asked of a new or loaded record: everybody has a place in it, and each piece one wearer, the first who claims
    // it. Jobs that were reached meanwhile open.
    static void Init();

    const std::string& HumanId() const { return _humanId; }

    int Level() const { return _record().Level; }

    // Worn pieces; "None" for an empty slot and for what the tables don't know
    std::string WornEquipId(HumanEquipType type) const;
    std::string SetEquip(HumanEquipType type, const std::string& equipId);    // gives back what was worn before
    int CalcEquipSetNum() const;                                              // of the costume that all three form; 0 for none

    // Meeting somebody, and being touched, makes them busy with their own things for a while.
    bool IsAllowInteraction() const;
    Ticks NextInteractionTime() const;
    void UpdateInteractionTime();

    // Job: opens at a level once the player can craft, and rises with what was gathered
    bool IsJobOpen() const { return JobLevel() > 0; }

    int JobLevel() const { return _record().JobLv; }

    std::string HumanJobId() const { return JobLevel() > 0 ? _job(0).HumanJobId : "None"; }

    int HasJobExp() const { return _record().JobExp; }

    int LevelUpJobExp() const { return _job(1).JobExp; }

    bool HasNextJobLevel() const { return _job(0).Step < _job(1).Step; }

    bool IsAllowLevelUp() const { return HasNextJobLevel() && HasJobExp() >= LevelUpJobExp(); }

    void OnMakingTutorialCompleted();    // opens the job if the level is reached
    void ForcedJobOpen();                // whatever the level
    void JobLevelUp();                   // if allowed

    // Gathering goes on while the game is closed: what has become due is put into the free places when somebody looks.
    EProgressState ProgressState() const;
    int HasMaterialSlotCount() const;
    int MaterialGetTimeSeconds() const;
    int UniqueGetRateBuffValue() const;        // percent: a rare one
    int MaterialGetBuffValue() const;          // so many more of each
    int MaterialGet2xBuffValue() const;        // percent: one on top
    Ticks NextGetMaterialTime() const;         // the largest value without a job
    Ticks NextFullMaterialSlotTime() const;    // the same
    float GetNextGetMaterialRemainSeconds() const;
    bool IsHasMaterial() const;
    bool IsFullMaterialSlot() const;
    bool UpdateMaterialList();    // true when something came

    const std::vector<HumanMaterialInfo>& HasMaterialSlotInfoList() const { return _record().MatList; }

    const HumanMaterialInfo& GetHasMaterialInfo(int index) const { return _record().MatList.at(index); }

    int AddSlotPrice() const;    // gems
    bool IsAllowAddSlot() const;
    void AddMaterialSlot();    // who calls it has taken the gems

    // Taking it out of the places; who takes it grants it. What can't be given now stays.
    std::vector<RefsRewardInfo> GetMaterialRewardList(int index);
    std::vector<RefsRewardInfo> GetAllMakingMaterialRewardList();
    static double CalcMaterialHeartValue(int materialGrade);
    static double CalcMaterialStarValue(int materialGrade);

    void SetTutorialMode(const std::string& recipeId);    // holds just what this recipe needs

private:
    GotHumanInfo& _record() const;
    const HumanJobTableInfo& _job(int further) const;    // at the present level, or so many further
    int _freePlaces() const;
    Ticks _lastGetMaterialTime() const;
    void _change(const std::function<void(GotHumanInfo&)>& change);
    std::vector<HumanMaterialInfo> _gather(int periods, int places) const;
    std::vector<RefsRewardInfo> _take(const std::function<bool(const HumanMaterialInfo&)>& isWanted);
    RewardInfo _rewardOf(const HumanMaterialInfo& material) const;

    std::string _humanId;
};
