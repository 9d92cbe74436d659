#include "game/tables/Bundle.h"

#include "engine/layout/Value.h"
#include "game/core/MyUtils.h"
#include "game/home/MainMenuManager.h"
#include "game/services/MyAnalytics.h"
#include "game/tables/PackageShopTable.h"

namespace
{
int Whole(const std::string& text)
{
    int number = 0;
    return ParseValue(text, number) ? number : 0;
}
}

void Bundle::Give(std::span<const RewardInfo> rewards, std::string_view source)
{
    PackageShopTable* shop = PackageShopTable::Instance();
    shop->CostumeChestRewardInfoList.clear();
    shop->CostumeCestIndex = 0;
    for (const RewardInfo& reward : rewards)
    {
        const int chests = reward.RewardType == RewardType::CostumeChest ? Whole(reward.RewardValue) : 0;
        for (int chest = 0; chest < chests; ++chest)
        {
            shop->CostumeChestRewardInfoList.push_back({ChestRewardTable::Instance()->GetChestRewardInfoListByCostume()});
            for (const ChestRewardInfo& piece : shop->CostumeChestRewardInfoList.back().rewardList)
                GiveOne(piece.RewardInfo, source);
        }
        if (reward.RewardType != RewardType::CostumeChest)
            GiveOne(reward, source);
    }
}

void Bundle::GiveOne(const RewardInfo& reward, std::string_view source)
{
    if (reward.RewardType == RewardType::None)
        return;
    MainMenuManager::instance->GetReward(reward, false);
    if (!source.empty() && MyUtils::IsCurrencyRewardType(reward.RewardType))
        MyAnalytics::EarnVirtualCurrency(source, reward.RewardType, Whole(reward.RewardValue));
}
