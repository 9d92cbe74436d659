#pragma once

#include "game/core/SaveUserInfo.h"
#include "game/tables/HumanJobTable.h"

enum class HumanEquipType;

// A character's gathering state. None: the character has no job yet. Running: at least one slot is free. Full: all slots are full.
ENUM(EProgressState, None, Running, Full)

// The reward for a material that a character has gathered.
struct RefsRewardInfo
{
    ::RewardInfo RewardInfo;
    int Refs = 0;    // identifies the material among those that the character has gathered: its HumanMaterialInfo::Seq
};

// Reads and changes a character's record in the save: its level, what it is wearing, its meetings with animals, its job and the gathered
// materials. The caller has to save the changes. A HumanHelper stores only the character's id, so create one wherever you need it:
// HumanHelper("HumanCat1").Level().
class HumanHelper
{
public:
    explicit HumanHelper(std::string humanId = "None") : _humanId(std::move(humanId)) {}

    // Call this first for a new or loaded save. Adds any missing records, and unlocks the jobs whose conditions are met. If several
    // characters wear the same item in a damaged save, only the first one keeps it.
    static void Init();

    const std::string& HumanId() const { return _humanId; }

    int Level() const { return Record().Level; }    // 1 for a character who isn't on the island yet

    // Returns the item of this type that the character is wearing. Returns "None" if there is no such item, or if HumanEquipTable doesn't
    // contain it.
    std::string WornEquipId(HumanEquipType type) const;

    // Puts an item on, or takes off the current one if `equipId` is "None". Returns the previous item. If another character is wearing the
    // new item, take it off them first, because this function doesn't change their record.
    std::string SetEquip(HumanEquipType type, const std::string& equipId);
    int CalcEquipSetNum() const;    // number of the complete costume set that the character is wearing, or 0 for none

    // An interaction is a meeting with an animal. Afterwards, the character can't meet another one for a while; see
    // AnimalConstants::AnimalInteractionCoolTime.
    bool IsAllowInteraction() const;
    Ticks NextInteractionTime() const;
    void UpdateInteractionTime();    // starts the wait for the next meeting

    // The character's job. It is unlocked once the player has learnt crafting and the character has reached a certain level. The job gains
    // experience when the player takes gathered materials.
    bool IsJobOpen() const { return JobLevel() > 0; }

    int JobLevel() const { return Record().JobLv; }

    std::string HumanJobId() const { return JobLevel() > 0 ? Job(0).HumanJobId : "None"; }

    int HasJobExp() const { return Record().JobExp; }    // total experience in the job

    int LevelUpJobExp() const { return Job(1).JobExp; }    // total experience needed for the next job level

    bool HasNextJobLevel() const { return Job(0).Step < Job(1).Step; }

    bool IsAllowLevelUp() const { return HasNextJobLevel() && HasJobExp() >= LevelUpJobExp(); }

    void OnMakingTutorialCompleted();    // unlocks the job if the player has learnt crafting and the character's level is high enough
    void ForcedJobOpen();                // unlocks the job, whatever the character's level
    void JobLevelUp();                   // does nothing if IsAllowLevelUp() is false

    // Gathering materials, which continues while the game is closed. UpdateMaterialList() works out how many materials the character has
    // gathered since the last call, chooses them at random and puts them into free slots.
    EProgressState ProgressState() const;
    int HasMaterialSlotCount() const;          // total number of slots, full or free
    int MaterialGetTimeSeconds() const;        // seconds that it takes to gather a material
    int UniqueGetRateBuffValue() const;        // chance of a rare material, in percent
    int MaterialGetBuffValue() const;          // added to the amount of each material that the character gathers
    int MaterialGet2xBuffValue() const;        // chance of a bonus material, in percent; it takes no extra time to gather
    Ticks NextGetMaterialTime() const;         // when the next material will be ready; without a job, the maximum value of Ticks
    Ticks NextFullMaterialSlotTime() const;    // when all slots will be full; without a job, the maximum value of Ticks
    float GetNextGetMaterialRemainSeconds() const;
    bool IsHasMaterial() const;         // true if the character has gathered any material, even before UpdateMaterialList() adds it
    bool IsFullMaterialSlot() const;    // true if the gathered materials fill all slots, even before UpdateMaterialList() adds them
    bool UpdateMaterialList();          // returns true if there are new materials

    const std::vector<HumanMaterialInfo>& HasMaterialSlotInfoList() const { return Record().MatList; }

    const HumanMaterialInfo& GetHasMaterialInfo(int index) const { return Record().MatList.at(index); }

    // Additional slots, which the player can buy.
    int AddSlotPrice() const;    // price of the next slot, in gems
    bool IsAllowAddSlot() const;
    void AddMaterialSlot();    // doesn't charge the player: the caller has to do that

    // Take one material, or all crafting materials, out of the slots, and return what the player gets for them. The caller must give these
    // rewards to the player. A material that currently has no reward stays in its slot.
    std::vector<RefsRewardInfo> GetMaterialRewardList(int index);
    std::vector<RefsRewardInfo> GetAllMakingMaterialRewardList();
    static double CalcMaterialHeartValue(int materialGrade);    // hearts for a material of type Heart
    static double CalcMaterialStarValue(int materialGrade);     // stars for a material of type Star

    void SetTutorialMode(const std::string& recipeId);    // replaces all gathered materials with those that this recipe needs

private:
    GotHumanInfo& Record() const;
    const HumanJobTableInfo& Job(int further) const;    // the table row for the job level that is `further` levels above the current one
    int FreeSlots() const;
    Ticks LastGetMaterialTime() const;    // when the character started gathering the current material
    void Change(const std::function<void(GotHumanInfo&)>& change);

    // Returns random materials: as many as the character gathers in this number of periods, but no more than there are free slots. A period
    // is the time that it takes to gather one material.
    std::vector<HumanMaterialInfo> Gather(int periods, int freeSlots) const;
    std::vector<RefsRewardInfo> Take(const std::function<bool(const HumanMaterialInfo&)>& isWanted);
    RewardInfo RewardOf(const HumanMaterialInfo& material) const;

    std::string _humanId;
};
