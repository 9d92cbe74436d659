#include "game/photos/PosingAnimals.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/animals/MyAnimalManager.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/TutorialSteps.h"
#include "game/home/MainMenuManager.h"
#include "game/progression/MainTutorial.h"
#include "game/rules/MissionRules.h"
#include "game/tables/constants/PhotoConstants.h"
#include "game/ui/PopupManager.h"

LAYOUT(CameraBillboardUI, OnBillboardUIClick);
LAYOUT(PosingAnimals);

void CameraBillboardUI::Place(MyAnimal& animal)
{
    auto* billboard = ::Create<CameraBillboardUI>(animal.Owner());
    billboard->Owner()->SetLocalPosition(animal.OverHead());
}

void CameraBillboardUI::OnCreate()
{
    BillboardUI::OnCreate();
    instance = this;
}

void CameraBillboardUI::OnBillboardUIClick()
{
    if (!PopupManager::instance->IsRootPopup() || MyCinematicManager::IsRunning())
        return;
    MainMenuManager::instance->OnCameraButtonClick(true);
}

// --- choosing an animal ---

namespace
{
bool IsPhotoMission()
{
    return MainTutorial::HasReached(TutorialStep::MissionPhoto) && MissionRules::IsCurrentMission(MissionType::CameraShoot);
}

// Returns whether the next animal may pose now. Usually, it has to wait until `nextTime`, and until the player has left photo mode. If the
// current mission asks for a photo, it needn't wait for either.
bool IsTimeToPose(double nextTime)
{
    return IsPhotoMission() ? BillboardUI::AreShown() : BillboardUI::AreInteractive() && Clock::Time() >= nextTime;
}

// Picks a random animal without a billboard and has it pose. If every animal has a billboard and the mission asks for a photo, one of them
// poses anyway and loses its billboard.
void LetOnePose()
{
    const std::vector<Ref<MyAnimal>>& all = MyAnimalManager::instance->AnimalList();
    std::vector<Ref<MyAnimal>> free;
    std::ranges::copy_if(all, std::back_inserter(free), [](const Ref<MyAnimal>& animal) { return !animal->Billboard(); });
    if (free.empty() && IsPhotoMission())
        free = all;
    if (free.empty())
        return;
    MyAnimal& animal = *free[Random::Range(0, static_cast<int>(free.size()))];
    if (Object* billboard = animal.Billboard())
        World::Destroy(billboard);
    CameraBillboardUI::Place(animal);
}
}

void PosingAnimals::OnStart()
{
    Run(_findCamearaFocusAnimal());
}

Task PosingAnimals::_findCamearaFocusAnimal()
{
    while (true)
    {
        co_await Until([] { return MainTutorial::HasReached(TutorialStep::MissionPhoto); });
        const double nextTime = Clock::Time() + PhotoConstants::Instance()->CameraToolTipCoolTime;
        co_await Until([nextTime] { return !CameraBillboardUI::instance && IsTimeToPose(nextTime); });
        LetOnePose();
        co_await NextFrame();
    }
}
