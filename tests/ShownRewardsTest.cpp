#include "game/GameTest.h"
#include "game/animals/MyAnimalManager.h"
#include "game/core/NumUtils.h"
#include "game/core/PPManager.h"
#include "game/making/PopupMaterialDetail.h"
#include "game/photos/CameraMenu.h"
#include "game/photos/PhotoRewards.h"
#include "game/photos/PosingAnimals.h"
#include "game/progression/PopupMission.h"
#include "game/rules/HumanHelper.h"
#include "game/rules/Income.h"
#include "game/rules/MissionRules.h"
#include "game/season/PopupMissionReward.h"
#include "game/sky/PopupPlanetExploration.h"
#include "game/ui/PopupManager.h"

// Many rewards in hearts and stars depend on the income at the moment when the player takes them. If the income changes while such a reward
// is on the screen, the amount shown must change, too.
TEST_F(GardenGameTest, RewardsOnTheScreenFollowTheIncome)
{
    const std::string human = Save().GotHumanList[0].Id;
    Save().GotHumanList[0].MatList = {{.Seq = 1, .Id = "warmbun", .Cnt = 1}};
    const std::vector<PlanetExplorationInfo> offers(3, PlanetExplorationTable::Instance()->GetPlanetExplorationInfo("Mercury1"));
    PPManager::SetPlanetExplorationList("Mercury", offers);
    CameraBillboardUI::Place(*MyAnimalManager::instance->SpawnAnimal(AnimalTable::Instance()->GetAnimalInfo("Dog")));

    PopupManager& popups = *PopupManager::instance;
    const std::pair<std::function<void()>, std::function<double()>> rewards[] = {
        {[&] { popups.ShowPopup<PopupMission>(); }, [] { return Missions::Reward(MissionRules::CurrentMission()); }},
        {[&] { popups.ShowPopup<PopupMissionReward>(); }, [] { return 600 * Income::GetAllStarValue(); }},
        {[&] { popups.ShowPopup<PopupPlanetExploration>("Mercury"); }, [] { return 1800 * Income::GetAllStarValue(); }},
        {[&] { popups.ShowPopup<PopupMaterialDetail>(HumanHelper(human), 1); }, [] { return HumanHelper::CalcMaterialHeartValue(2); }},
        {[] { CameraMenu::instance->Enter(); }, PhotoRewards::Hearts}};
    for (const auto& [open, worth] : rewards)
    {
        open();
        Advance(3);
        Save().GotHumanList[0].Level += 10;
        Save().GotAreaList[0].Level += 10;
        Advance(1.1);
        EXPECT_TRUE(Sees(NumUtils::NumToString(worth()))) << worth() << "\n" << Describe();
        Back();
        Advance(1);
    }
}
