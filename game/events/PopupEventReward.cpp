#include "game/events/PopupEventReward.h"

#include "engine/text/Texts.h"
#include "game/events/EventMissionHelper.h"
#include "game/ui/PopupManager.h"
#include "game/ui/StartupPopup.h"

LAYOUT(PopupEventReward, dateLabel);

static const bool isOffered = StartupPopup::Add({.order = 10,
                                                 .isDue = EventMissionHelper::IsGetAbleHalloweenTodayEventReward,
                                                 .show = [] { return PopupManager::instance->ShowPopup<PopupEventReward>(); }});

void PopupEventReward::Init()
{
    dateLabel->SetText(GameMaster::instance->DaysOf(LaunchingEvents::Halloween).ToString());
    constexpr bool isGetReward = true, isEffect = false;
    PopupReward::Init(Text("UIMenu/EventMission2_Today_Title"), Text("UIMenu/EventMission2_Today_Desc"),
                      EventMissionHelper::TakeHalloweenTodayEventReward(), isGetReward, isEffect);
}
