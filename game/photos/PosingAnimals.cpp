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

// --- who poses ---

namespace
{
bool IsPhotoMission()
{
    return MainTutorial::HasReached(TutorialStep::MissionPhoto) && MissionRules::IsCurrentMission(MissionType::CameraShoot);
}

// A wish is heard also while the player holds the camera.
bool IsTimeToPose(double next)
{
    return IsPhotoMission() ? BillboardUI::AreShown() : BillboardUI::AreInteractive() && Clock::Time() >= next;
}

// Where everybody carries something, whoever is wished for puts it down.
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
    if (Object* carried = animal.Billboard())
        World::Destroy(carried);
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
        const double next = Clock::Time() + PhotoConstants::Instance()->CameraToolTipCoolTime;
        co_await Until([next] { return !CameraBillboardUI::instance && IsTimeToPose(next); });
        LetOnePose();
        co_await NextFrame();
    }
}
