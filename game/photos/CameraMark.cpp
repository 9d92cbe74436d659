#include "game/photos/CameraMark.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/animals/MyAnimalManager.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/TutorialSteps.h"
#include "game/home/MainMenuManager.h"
#include "game/progression/MainTutorial.h"
#include "game/rules/HomeMissions.h"
#include "game/tables/constants/PhotoConstants.h"
#include "game/ui/PopupManager.h"

LAYOUT(CameraBillboardUI, OnBillboardUIClick);
LAYOUT(CameraMarks);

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
bool IsPhotoWished()
{
    return MainTutorial::HasReached(TutorialStep::MissionPhoto) && HomeMissions::IsWished(MissionType::CameraShoot);
}

// A wish is heard also while the player holds the camera.
bool IsTimeToPose(double next)
{
    return IsPhotoWished() ? BillboardUI::AreShown() : BillboardUI::AreRead() && Clock::Time() >= next;
}

// Where everybody carries something, whoever is wished for puts it down.
void LetOnePose()
{
    const std::vector<Ref<MyAnimal>>& all = MyAnimalManager::instance->AnimalList();
    std::vector<Ref<MyAnimal>> free;
    std::ranges::copy_if(all, std::back_inserter(free), [](const Ref<MyAnimal>& animal) { return !animal->Billboard(); });
    if (free.empty() && IsPhotoWished())
        free = all;
    if (free.empty())
        return;
    MyAnimal& animal = *free[Random::Range(0, static_cast<int>(free.size()))];
    if (Object* carried = animal.Billboard())
        World::Destroy(carried);
    CameraBillboardUI::Place(animal);
}
}

void CameraMarks::OnStart()
{
    Run(_findCamearaFocusAnimal());
}

Task CameraMarks::_findCamearaFocusAnimal()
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
