#include "game/photos/CameraMark.h"

#include "engine/base/Random.h"
#include "game/animals/MyAnimalManager.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/home/MainMenuManager.h"
#include "game/progression/MainTutorial.h"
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
bool IsFirstPhotoWished()
{
    const SaveUserInfo& save = GameData::instance->SaveUserInfo;
    return save.IsTutorial && save.TutorialStep == TutorialStep::MissionPhoto;
}

// For the first photo an animal puts down what it carries.
void LetOnePose()
{
    std::vector<MyAnimal*> free;
    for (const Ref<MyAnimal>& animal : MyAnimalManager::instance->AnimalList())
    {
        Object* carried = animal->Billboard();
        if (carried && IsFirstPhotoWished())
            World::Destroy(std::exchange(carried, nullptr));
        if (!carried)
            free.push_back(animal.Get());
    }
    if (!free.empty())
        CameraBillboardUI::Place(*free[Random::Range(0, static_cast<int>(free.size()))]);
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
        if (!IsFirstPhotoWished())
            co_await Seconds(PhotoConstants::Instance()->CameraToolTipCoolTime);
        co_await Until([] { return !CameraBillboardUI::instance && BillboardUI::AreShown(); });
        LetOnePose();
        co_await NextFrame();
    }
}
