#include "game/progression/PopupAchieve.h"

#include "game/rules/AchieveRules.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupAchieve);
LAYOUT(AchieveListItem);

static const bool isInDrawer = HudEntry::Add({.zone = HudZone::Drawer,
                                              .name = "achieveButton",
                                              .icon = "icon_achievements",
                                              .term = "UIMenu/Achieve",
                                              .onClick = PopupManager::ShowByButton<PopupAchieve>,
                                              .isMarked = AchieveRules::IsAnyDone});

void PopupAchieve::Init()
{
    wrapper->Fill<AchieveListItem>(AchieveRules::Sorted());
}

void AchieveListItem::Init(AchieveType type)
{
    const SaveAchieveInfo& saved = AchieveRules::Find(type);
    const AchieveInfo& step = AchieveRules::StepOf(type);
    const std::string key = "Achieve" + std::to_string(step.Group);
    Show({step.IconImg, Text("AchieveName/" + key), Text("AchieveDesc/" + key, step.AchieveClearValue), saved.Progress,
          step.AchieveClearValue, std::stod(step.RewardValue), saved.IsComplete},
         [type] { return AchieveRules::Claim(type); });
}
