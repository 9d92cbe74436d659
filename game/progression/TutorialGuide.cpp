#include "game/progression/TutorialGuide.h"

#include "engine/base/Clock.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/humans/HumanBillboardUI.h"
#include "game/rules/Purse.h"
#include "game/ui/PopupManager.h"

LAYOUT(TutorialGuide, mask, descLabel);

namespace
{
bool WaitsForHeart()
{
    const SaveUserInfo& save = GameData::instance->SaveUserInfo;
    return save.IsTutorial && save.TutorialStep == TutorialStep::HumanHeartTouch;
}

// The heart over Twill's head, while it can be taken
const HumanBillboardUI* FirstHeart()
{
    const Object* twill = FindObject("HumanCat1");
    const auto* heart = twill ? twill->GetComponentInChildren<HumanBillboardUI>() : nullptr;
    const bool isFree = !MyCinematicManager::IsRunning() && PopupManager::instance->IsRootPopup();
    return heart && heart->IsActiveInHierarchy() && !heart->IsWait() && isFree ? heart : nullptr;
}
}

void TutorialGuide::Reached(TutorialMoment moment)
{
    SaveUserInfo& save = GameData::instance->SaveUserInfo;
    if (moment == TutorialMoment::HeartTouched && WaitsForHeart())
        save.TutorialStep = TutorialStep::AnimalMenuTouch;
    const bool isFirst = std::ranges::count(save.GotConstellationList, true, &GotConstellationInfo::IsOpen) == 1;
    if (moment == TutorialMoment::ConstellationOpened && save.IsTutorial && isFirst)
    {
        Purse::IncreaseStar(600);
        Purse::IncreaseHeart(2500);
    }
}

void TutorialGuide::OnStart()
{
    Run(_leadToHeart());
}

Task TutorialGuide::_leadToHeart()
{
    constexpr float fading = 3;     // a second
    constexpr float aside = 440;    // beyond the arrow
    mask->alpha = 0;
    while (WaitsForHeart() || mask->alpha > 0)
    {
        const HumanBillboardUI* heart = WaitsForHeart() ? FirstHeart() : nullptr;
        const float change = fading * static_cast<float>(Clock::DeltaTime());
        mask->alpha = std::clamp(mask->alpha + (heart ? change : -change), 0.0f, 1.0f);
        if (heart)
        {
            const Vector2 place = Canvas::FromScreen(Camera::Main()->ToScreen(heart->bubble->Owner()->Position()));
            mask->SetMaskPosition(260, place.x, place.y);
            descLabel->SetLocalPosition({0, place.y + (place.y < 0 ? aside : -aside), 0});
        }
        co_await NextFrame();
    }
}
