#include "game/account/PopupCloudOverWrite.h"

#include "engine/text/Texts.h"
#include "game/core/DateText.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/NumUtils.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupCloudOverWrite, heartLabel, starLabel, cashLabel, savedDateTimeLabel, OnSaveToCloudButtonClick, OnLoadFromCloudButtonClick);

namespace
{
// "24 Dec, 20:05", and the year where it is another one
std::string WhenSaved(Ticks moment)
{
    const int year = DateTime::FromTicks(moment).Year;
    const bool isThisYear = year == DateTime::FromTicks(MyDeviceTime::DateTimeNow()).Year;
    return DateText::Moment(moment) + (isThisYear ? "" : Format(" ({0})", year));
}
}

void PopupCloudOverWrite::Init(const SaveUserInfo& info)
{
    cashLabel->SetText(std::to_string(info.Cash));
    heartLabel->SetText(NumUtils::NumToString(info.Heart));
    starLabel->SetText(NumUtils::NumToString(info.Star));
    savedDateTimeLabel->Owner()->SetActive(info.savedDateTime > 0);    // older games didn't note it
    savedDateTimeLabel->SetText(Text("UIMenu/Setting_LastSaveTime") + ": " + WhenSaved(info.savedDateTime));
}

void PopupCloudOverWrite::Choose(Garden stays)
{
    SoundManager::PlayButton();
    _stays = stays;
    Close(true);
}
