#include "engine/layout/Layout.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"
#include "game/sky/ConstellationManager.h"
#include "game/tables/PlanetExplorationTable.h"

// Prepares the planets for screenshots: an exploration of Mercury is complete, one of Venus is in progress, and none of Mars has started.
// Run it with:
// ./play --shot look.png --scene scStars --after 14 --open JourneysPreview --tap constellationButton,planetTab,Mercury,2
class JourneysPreview : public Component
{
protected:
    void OnCreate() override;
};

LAYOUT(JourneysPreview);

void JourneysPreview::OnCreate()
{
    SaveUserInfo& save = Save();
    save.IsTutorial = save.IsExplorationTutorial = false;
    save.Cash = 165;
    save.GotPlanetList = {{.Id = "Mercury", .IsOpen = true}, {.Id = "Venus", .IsOpen = true}, {.Id = "Mars", .IsOpen = true}};
    save.GotUIAnimalList = {{.AnimalId = "Dog", .IsOpen = true, .Level = 5}, {.AnimalId = "Fox", .IsOpen = true, .Level = 5}};
    const Ticks start = MyDeviceTime::DateTimeNow() - TicksPerHour;
    PPManager::SetCurrentPlanetExplorationList(
        {{.Id = "Mercury1", .PlanetId = "Mercury", .StartTime = start, .ExplorationTime = 60},
         {.Id = "Venus1", .PlanetId = "Venus", .StartTime = start, .ExplorationTime = 150, .AdCount = 2}});
    ConstellationManager::Instance()->SetupPlanet(save.GotPlanetList);
}
