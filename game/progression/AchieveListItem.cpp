#include "game/progression/AchieveListItem.h"

LAYOUT(AchieveListItem, OnGetButtonClick);

void AchieveListItem::Init(AchieveType type)
{
    _type = type;
    const SaveAchieveInfo& saved = AchieveRules::Find(type);
    const AchieveInfo& step = AchieveRules::StepOf(type);
    const std::string key = "Achieve" + std::to_string(step.Group);
    Show({step.IconImg, Text("AchieveName/" + key), Text("AchieveDesc/" + key, step.AchieveClearValue), saved.Progress,
          step.AchieveClearValue, std::stod(step.RewardValue), saved.IsComplete});
}

void AchieveListItem::OnGetButtonClick()
{
    Take(AchieveRules::Claim(_type));
    Init(_type);
}
