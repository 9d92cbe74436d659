#include "game/ads/AdTutorial.h"
#include "game/ads/PopupAdReward.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"
#include "game/core/TutorialSteps.h"
#include "game/events/EventMissionHelper.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"
#include "game/world/SpecialLandPropManager.h"

// Makes visitors come to the island to offer rewarded ads: a white unicorn for hearts, a black unicorn for stars and a UFO for gems. They
// arrive at least 12 seconds apart.
class Visitors : public Component
{
protected:
    void OnStart() override;

private:
    Task _everySecond();
};

LAYOUT(Visitors);

namespace
{
bool IsHere(RewardType type)
{
    const SpecialLandPropManager* props = SpecialLandPropManager::instance.Get();
    return props && (type == RewardType::Cash ? props->ufoController->IsActiveSelf() : !props->IsInactiveUnicorn(type));
}

void Show(RewardType type)
{
    PopupManager::instance->ShowPopup<PopupAdReward>(type);
}

// Returns whether a visitor may come, or stay if it is already here. During the tutorial, the white unicorn first appears in the mission
// that introduces rewarded ads. The other visitors come only after that mission.
bool IsWelcome(RewardType type)
{
    const SaveUserInfo& save = Save();
    if (!save.IsTutorial)
        return AdRewards::IsDue(type);
    if (type == RewardType::Heart && AdTutorial::IsRunning())
        return true;
    return save.TutorialStep > (type == RewardType::Heart ? TutorialStep::MissionShowHeartAd : TutorialStep::MissionHeartAdRewardGet) &&
           AdRewards::IsDue(type);
}

bool AddOffer(RewardType type, int order, const char* name, const char* icon)
{
    return HudEntry::Add({.zone = HudZone::Offers,
                          .order = order,
                          .name = name,
                          .icon = icon,
                          .onClick =
                              [type]
                          {
                              SoundManager::PlayButton();
                              Show(type);
                          },
                          // The icon disappears as soon as the visitor starts to leave.
                          .isShown = [type] { return IsHere(type) && IsWelcome(type); },
                          .earnsPoints = EventMissionHelper::HasStepsLeft});
}

const bool areOffered = AddOffer(RewardType::Heart, 0, "heartOffer", "btn_ad_heart_01") &&
                        AddOffer(RewardType::Star, 1, "starOffer", "btn_ad_star_01") &&
                        AddOffer(RewardType::Cash, 2, "gemOffer", "btn_ad_jam_01");
}

void Visitors::OnStart()
{
    UnicornController::ShowPopupAdReward = Show;
    Run(_everySecond());
}

Task Visitors::_everySecond()
{
    constexpr double pause = 12;    // seconds between two visitors, so that the player notices each of them
    while (true)
    {
        co_await Seconds(1);
        // MainTutorial blocks all touches until the first unicorn arrives, which happens now.
        if (PopupBlock::instance && AdTutorial::IsRunning())
            PopupBlock::instance->DestroyMe();
        if (!PopupManager::instance->IsRootPopup() || MyCinematicManager::IsRunning())
            continue;
        for (const RewardType type : {RewardType::Heart, RewardType::Star, RewardType::Cash})
            if (!IsHere(type) && IsWelcome(type))
            {
                if (type == RewardType::Cash)
                    PPManager::SetADCashGet();
                SpecialLandPropManager::instance->ShowVisitor(type);
                co_await Seconds(pause);
                break;
            }
    }
}
