#include "game/shop/RewardPresenter.h"

#include "engine/base/Value.h"
#include "game/core/RewardType.h"
#include "game/making/MakingHelper.h"
#include "game/making/RecipePopups.h"
#include "game/services/MyAnalytics.h"
#include "game/shop/PopupChestOpen.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

namespace
{
// Gives hearts, stars or gems, and makes their icons fly to their counter. For all other rewards, does nothing and returns false.
bool Fly(const RewardInfo& reward, Vector3 from, std::string_view source)
{
    const auto money = MoneyOf(reward.RewardType);
    double value = 0;
    if (!money || !ParseValue(reward.RewardValue.Get(), value))
        return false;
    GainBezierEff::Play(*money, from, value);
    if (money == GameMoneyType::Cash && !source.empty())
        MyAnalytics::EarnVirtualCurrency(source, RewardType::Cash, static_cast<int>(value));
    return true;
}
}

void RewardPresenter::Give(const std::vector<RewardInfo>& rewards, Vector3 from, std::string_view source, bool isNotice)
{
    std::vector<RewardInfo> others;
    std::vector<std::string> knownRecipes;
    for (const RewardInfo& reward : rewards)
        if (reward.RewardType == RewardType::RecipeId)
        {
            if (!MakingHelperManager::AddRecipe(reward.RewardValue))
                knownRecipes.push_back(reward.RewardValue);
        }
        else if (!Fly(reward, from, source))
            others.push_back(reward);

    RewardBundle::Give(others, source, isNotice);
    if (!std::ranges::all_of(rewards, [](const RewardInfo& reward) { return reward.RewardType == RewardType::CostumeChest; }))
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    for (const std::string& recipe : knownRecipes)
        PopupManager::instance->ShowPopup<PopupRecipeReward>(recipe);
    if (!RewardBundle::CostumeChestRewardInfoList->empty())
        PopupManager::instance->ShowPopup<PopupChestOpen>();
}
