#pragma once

#include "game/core/OwnedRecords.h"
#include "game/rules/PendingGain.h"
#include "game/tables/MakingTable.h"

ENUM(EMakingState, None, Running, Completed)

// What has come out of the machine. Hearts, stars and gems still have to fly to their counters.
struct MadeReward
{
    ::RewardInfo RewardInfo;
    std::shared_ptr<PendingGain> Gain;
    std::optional<CurrentApplyBuffInfo> Buff;    // what a decoration does for the garden
};

// A recipe and what the machine does with it, as the player's record has them. It holds nothing but the name, so it is made wherever it is
// needed: MakingHelper("scarecrow_01").StartMaking(). What is done keeps its place in the machine until somebody takes it.
class MakingHelper
{
public:
    explicit MakingHelper(std::string recipeId) : _recipeId(std::move(recipeId)) {}

    const std::string& RecipeId() const { return _recipeId; }

    const MakingTableInfo& Info() const { return MakingTable::Instance()->GetMakingTableInfo(_recipeId); }

    const ::RewardInfo& Reward() const { return Info().RewardList[0]; }    // only the first one counts

    bool IsOwned() const;
    bool IsNew() const;    // since somebody last looked at the list

    EMakingState MakingState() const;
    Ticks CompleteTime() const;
    float Progress() const;    // 0 to 1

    int MakingCount() const;    // made so far, of what has a limit
    bool IsAllMade() const;

    bool IsMakingAllow() const;    // all materials are there
    bool StartMaking();

    int CalcImmediatePriceCash() const;    // gems
    bool ImmediateComplete(int price);     // takes them once it has worked; it needs no place in the machine

    std::optional<MadeReward> GetMakingReward();

    static int MaterialCount(const std::string& materialId);    // in the player's stock
    static double AmountOf(const ::RewardInfo& reward);         // of hearts, stars and gems

private:
    MakingInfo* _record() const;
    bool _decreaseMaterial();

    std::string _recipeId;
};

// The machine itself: what is in it and how much fits.
class MakingHelperManager
{
public:
    static void Init();    // everybody knows some recipes from the start

    // False for one that is known already: it turns back into its materials.
    static bool AddRecipe(const std::string& recipeId);

    static std::vector<MakingHelper> Instances();    // running or done, in the order of their start
    static int Count(EMakingState state);
    static int HasMakingSlotCount();
    static int AddMakingSlot();    // who calls it has taken the gems

    static bool IsFull() { return std::ssize(Instances()) >= HasMakingSlotCount(); }

    static bool IsHasCompleted() { return Count(EMakingState::Completed) > 0; }

    static void UpdateLastChecked();    // what is known by now is new no longer
};
