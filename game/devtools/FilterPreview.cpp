#include "engine/layout/Layout.h"
#include "game/core/GameData.h"
#include "game/home/MainMenuManager.h"
#include "game/photos/FilterList.h"

// Shows the photo filter list, for screenshots. The player owns seven of the filters. Run it with:
// ./play --shot look.png --scene scStars --after 14 --open FilterPreview
class FilterPreview : public Component
{
protected:
    void OnStart() override;
};

LAYOUT(FilterPreview);

void FilterPreview::OnStart()
{
    SaveUserInfo& save = Save();
    save.IsTutorial = false;
    save.GotCameraFilterList = {"Color_GrayScale", "Color_Sepia", "Drawing_WaterColor", "Drawing_Toon",
                                "BlueMoon",        "Edge_Neon",   "FX_superDot"};
    MainMenuManager::instance->ShowMenus(false);
    auto* list = Create<FilterList>(Owner());
    list->Owner()->SetLocalPosition({0, -520, 0});
    list->Init();
}
