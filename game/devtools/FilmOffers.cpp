#include "game/devtools/Workshop.h"
#include "game/films/PopupAdReward.h"
#include "game/ui/PopupManager.h"

// Films that make hearts or stars come faster for a while. Nobody in the garden offers them.
namespace
{
void Show(RewardType type)
{
    PopupManager::instance->ShowPopup<PopupAdReward>(type);
}

const bool areInDrawer =
    Workshop::Add({.shelf = Workshop::Shelf::Drawer, .name = "Film for faster hearts", .open = [] { Show(RewardType::HeartBuff); }}) &&
    Workshop::Add({.shelf = Workshop::Shelf::Drawer, .name = "Film for faster stars", .open = [] { Show(RewardType::StarBuff); }});
}
