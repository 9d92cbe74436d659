#include "game/progression/PopupAchieve.h"

#include "game/progression/AchieveListItem.h"

LAYOUT(PopupAchieve, wrapper);

void PopupAchieve::Init()
{
    wrapper->Fill<AchieveListItem>(AchieveRules::Sorted());
}
