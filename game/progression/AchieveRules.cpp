#include "game/progression/AchieveRules.h"

#include "game/core/GameData.h"

SaveAchieveInfo& AchieveRules::Find(AchieveType type)
{
    return *std::ranges::find(GameData::instance->SaveUserInfo.SaveAchieveList, type, &SaveAchieveInfo::Type);
}

const AchieveInfo& AchieveRules::StepOf(AchieveType type)
{
    return AchieveTable::Instance()->GetAchieveInfo(type, Find(type).Step);
}

std::vector<AchieveType> AchieveRules::Sorted()
{
    std::vector<SaveAchieveInfo> all = GameData::instance->SaveUserInfo.SaveAchieveList;
    std::ranges::stable_sort(all, {}, [](const SaveAchieveInfo& one)
                             { return std::pair(one.IsComplete, -static_cast<double>(one.Progress) / std::max(one.ClearValue, 1)); });
    std::vector<AchieveType> types;
    std::ranges::transform(all, std::back_inserter(types), &SaveAchieveInfo::Type);
    return types;
}

int AchieveRules::Claim(AchieveType type)
{
    SaveAchieveInfo& saved = Find(type);
    const AchieveInfo& step = StepOf(type);
    if (saved.IsComplete || step.Step == 0 || saved.Progress < step.AchieveClearValue)
        return 0;

    const AchieveInfo& next = AchieveTable::Instance()->GetAchieveInfo(type, saved.Step + 1);
    if (next.Step == 0)
        saved.IsComplete = true;
    else
        saved = {type, next.Step, saved.Progress - step.AchieveClearValue, next.AchieveClearValue, false};
    return std::stoi(step.RewardValue);
}
