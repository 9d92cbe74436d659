#include "engine/layout/Layout.h"
#include "game/core/GameData.h"
#include "game/sky/ConstellationManager.h"
#include "game/sky/ConstellationRules.h"

// Unlocks about half the contents of the constellation, planet and Moon popups, to take screenshots of them. Run it with:
// ./play --shot look.png --scene scStars --after 14 --open SkyPreview --tap constellationButton
class SkyPreview : public Component
{
protected:
    void OnCreate() override;
};

LAYOUT(SkyPreview);

void SkyPreview::OnCreate()
{
    SaveUserInfo& save = Save();
    save.IsTutorial = false;
    save.Star = 4e14;
    save.Cash = 165;
    save.GotAreaList[0].Level = 46;
    save.GotConstellationList = {{.Id = "Aqr", .IsOpen = true, .Level = 1, .LabCount = 20}};
    save.ConstellationLabList = {{"Aqr", 11}};
    save.GotCustomizeList.push_back("Rain");
    save.GotCustomizeList.push_back("Snow");
    save.GotCustomizeList.push_back("A1Chair_3");
    save.IsThemeOpen = save.IsHoroscopeOpen = save.IsObserveOpen = true;
    save.GameBeginTime -= 9 * TicksPerDay;
    save.BeginMoonAge = (save.BeginMoonAge + 19) % 29 + 1;
    save.GotMoonAgeList = {save.BeginMoonAge, save.BeginMoonAge % 29 + 1};
    ConstellationManager::Instance()->AddHaveConstellation("Aqr");
}
