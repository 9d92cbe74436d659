#include "game/shop/RewardPresenter.h"

#include "engine/layout/Value.h"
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
// Only money flies.
bool Fly(const RewardInfo& present, Vector3 from, std::string_view source)
{
    const auto money = MoneyOf(present.RewardType);
    double value = 0;
    if (!money || !ParseValue(present.RewardValue.Get(), value))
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
    for (const RewardInfo& present : rewards)
        if (present.RewardType == RewardType::RecipeId)
        {
            if (!MakingHelperManager::AddRecipe(present.RewardValue))
                knownRecipes.push_back(present.RewardValue);
        }
        else if (!Fly(present, from, source))
            others.push_back(present);

    RewardBundle::Give(others, source, isNotice);
    if (!std::ranges::all_of(rewards, [](const RewardInfo& present) { return present.RewardType == RewardType::CostumeChest; }))
        MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    for (const std::string& recipe : knownRecipes)
        PopupManager::instance->ShowPopup<PopupRecipeReward>(recipe);
    if (!RewardBundle::CostumeChestRewardInfoList->empty())
        PopupManager::instance->ShowPopup<PopupChestOpen>();
}
