#pragma once

#include "game/core/OwnedRecords.h"
#include "game/rules/PendingGain.h"
#include "game/tables/MakingTable.h"

ENUM(EMakingState, None, Running, Completed)

// An item that the player has taken out of the crafting machine.
struct MadeReward
{
    ::RewardInfo RewardInfo;
    std::shared_ptr<PendingGain> Gain;    // hearts, stars or gems, credited when their icons reach the counter; nullptr for other items
    std::optional<CurrentApplyBuffInfo> Buff;    // the buff of a new decoration; empty for other items
};

// A recipe and its state in the crafting machine. A helper stores only the recipe's ID and reads everything else from the save, so create
// one wherever you need it: MakingHelper("scarecrow_01").StartMaking(). A finished item keeps its slot until the player takes it.
class MakingHelper
{
public:
    explicit MakingHelper(std::string recipeId) : _recipeId(std::move(recipeId)) {}

    const std::string& RecipeId() const { return _recipeId; }

    const MakingTableInfo& Info() const { return MakingTable::Instance()->GetMakingTableInfo(_recipeId); }

    const ::RewardInfo& Reward() const { return Info().RewardList[0]; }    // a recipe has only one reward

    bool IsOwned() const;
    bool IsNew() const;    // true if the player has learnt it since the game started, but not yet seen it in PopupMaking

    EMakingState MakingState() const;
    Ticks CompleteTime() const;    // 0 if the item isn't in the machine
    float Progress() const;        // 0 to 1

    int MakingCount() const;    // how many times the player has made the item; the limit is MaxMakingCount
    bool IsAllMade() const;     // true if MakingCount has reached MaxMakingCount

    // Returns false if IsAllMade is true, or if the item gives pieces of an animal or a costume item that has reached its maximum level.
    // The player can still make such pieces.
    bool IsNeeded() const;

    bool IsMakingAllow() const;    // true if the player has all the materials
    bool StartMaking();            // returns false if a material is missing, the machine is full or the item is already in it

    int CalcImmediatePriceCash() const;    // price in gems for finishing the item at once

    // Finishes the item at once for `price` gems. An item that isn't in the machine yet also costs its materials, but needs no free slot.
    // If the player lacks gems or materials, takes nothing and returns false.
    bool ImmediateComplete(int price);

    // Takes the finished item out of the machine and gives it to the player. Returns nullopt if the item isn't finished.
    std::optional<MadeReward> GetMakingReward();

    static int MaterialCount(const std::string& materialId);    // how many of this material the player has
    static double AmountOf(const ::RewardInfo& reward);    // the amount of a currency reward; hearts and stars depend on the current income

private:
    MakingInfo* _record() const;
    bool _decreaseMaterial();

    std::string _recipeId;
};

// The crafting machine: its items, its slots and the recipes that the player knows.
class MakingHelperManager
{
public:
    static void Init();    // adds the default recipes, which every player knows, to a loaded save

    // Teaches the player a recipe. If the player already knows it, gives them its materials instead and returns false.
    static bool AddRecipe(const std::string& recipeId);

    static std::vector<MakingHelper> Instances();    // all items in the machine, finished or not, oldest first
    static int Count(EMakingState state);
    static int HasMakingSlotCount();
    static int AddMakingSlot();    // the caller must charge the player; returns how many slots have been bought so far

    static bool IsFull() { return std::ssize(Instances()) >= HasMakingSlotCount(); }

    static bool IsHasCompleted() { return Count(EMakingState::Completed) > 0; }

    static void UpdateLastChecked();    // marks all known recipes as seen; see MakingHelper::IsNew
};
