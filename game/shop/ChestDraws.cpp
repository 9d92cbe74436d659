#include "game/shop/ChestDraws.h"

#include "engine/base/Random.h"
#include "game/core/GameData.h"
#include "game/core/RewardType.h"
#include "game/rules/RewardRules.h"

namespace
{
constexpr int RewardsPerChest = 3;

bool IsSetUnlocked(const ChestRewardInfo& info)
{
    const std::vector<int>& sets = Save().EquipSetList;
    return info.SetNum == 0 || std::ranges::find(sets, info.SetNum) != sets.end();
}

bool IsCostume(const ChestRewardInfo& info)
{
    return info.RewardInfo.RewardType == RewardType::HumanEquipId && info.ChestType == ChestType::PremiumChest;
}

std::vector<ChestRewardInfo> Draw(const std::vector<ChestRewardInfo>& list, int count)
{
    std::vector<ChestRewardInfo> drawn;
    while (!list.empty() && std::ssize(drawn) < count)
        drawn.push_back(list[Random::Range(0, static_cast<int>(list.size()))]);
    return drawn;
}

ChestRewardInfo DrawOne(const std::vector<ChestRewardInfo>& list)
{
    return list.empty() ? ChestRewardInfo() : Draw(list, 1).front();
}

const ChestRewardInfo& Row(const std::string& id)
{
    return ChestRewardTable::Instance()->GetChestRewardInfo(id);
}
}

std::vector<ChestRewardInfo> ChestDraws::GetAbleList(ChestType type)
{
    const auto isInChest = [type](const ChestRewardInfo& info) { return info.ChestType == type; };
    const auto isAble = [&](const ChestRewardInfo& info)
    { return isInChest(info) && IsSetUnlocked(info) && !RewardRules::IsAtMaxLevel(info.RewardInfo); };
    std::vector<ChestRewardInfo> list = ChestRewardTable::Instance()->Where(isAble);
    return list.empty() ? ChestRewardTable::Instance()->Where(isInChest) : list;
}

std::vector<ChestRewardInfo> ChestDraws::DrawContents(ChestType type)
{
    return type == ChestType::NormalChest ? std::vector{GetChestRewardInfo(type)} : GetChestRewardInfoList(type);
}

ChestRewardInfo ChestDraws::GetChestRewardInfo(ChestType type)
{
    const ChestRewardInfo drawn = DrawOne(GetAbleList(type));
    return std::exchange(Save().IsFirstChest, false) ? Row("ChestReward706") : drawn;
}

std::vector<ChestRewardInfo> ChestDraws::GetChestRewardInfoList(ChestType type)
{
    const std::vector<ChestRewardInfo> drawn = Draw(GetAbleList(type), RewardsPerChest);
    if (!std::exchange(Save().IsFirstChest, false))
        return drawn;
    return {Row("ChestReward469"), Row("ChestReward576"), Row("ChestReward706")};
}

ChestRewardInfo ChestDraws::GetChestRewardInfoByCostume()
{
    return DrawOne(ChestRewardTable::Instance()->Where(IsCostume));
}

std::vector<ChestRewardInfo> ChestDraws::GetChestRewardInfoListByCostume()
{
    return Draw(ChestRewardTable::Instance()->Where([](const ChestRewardInfo& info) { return IsCostume(info) && IsSetUnlocked(info); }),
                RewardsPerChest);
}
