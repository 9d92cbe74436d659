#include "game/season/SeasonPassButton.h"

#include "game/season/PopupMissionReward.h"
#include "game/ui/PopupManager.h"

LAYOUT(SeasonPassButton, noticeObj, OnShowPopupMissionRewardButtonClick);

void SeasonPassButton::OnStart()
{
    Run(_everySecond());
}

Task SeasonPassButton::_everySecond()
{
    while (true)
    {
        noticeObj->SetActive(SeasonPass::IsAnyWaiting());
        co_await Seconds(1);
    }
}

void SeasonPassButton::OnShowPopupMissionRewardButtonClick()
{
    PopupManager::ShowByButton<PopupMissionReward>();
}
