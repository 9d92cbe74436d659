#include "game/account/PopupCloudOverWrite.h"

#include "engine/text/Texts.h"
#include "game/core/NumUtils.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupCloudOverWrite, heartLabel, starLabel, cashLabel, savedDateTimeLabel, OnSaveToCloudButtonClick, OnLoadFromCloudButtonClick);

namespace
{
// "12/24/2026 8:05:00 PM"
std::string ToGeneralFormat(Ticks ticks)
{
    const DateTime time = DateTime::FromTicks(ticks);
    return Format("{0}/{1}/{2} {3}:{4:00}:{5:00} {6}", time.Month, time.Day, time.Year, (time.Hour + 11) % 12 + 1, time.Minute, time.Second,
                  time.Hour < 12 ? "AM" : "PM");
}
}

void PopupCloudOverWrite::Init(const SaveUserInfo& info)
{
    cashLabel->SetText(std::to_string(info.Cash));
    heartLabel->SetText(NumUtils::NumToString(info.Heart));
    starLabel->SetText(NumUtils::NumToString(info.Star));
    savedDateTimeLabel->Owner()->SetActive(info.savedDateTime > 0);    // older games didn't note it
    savedDateTimeLabel->SetText(Text("UIMenu/Setting_LastSaveTime") + ": " + ToGeneralFormat(info.savedDateTime));
}

void PopupCloudOverWrite::Choose(Garden stays)
{
    SoundManager::PlayButton();
    _stays = stays;
    Close(true);
}
