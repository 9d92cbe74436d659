#include "game/account/PopupCloudOverWrite.h"

#include "game/core/DateText.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/NumUtils.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupCloudOverWrite, hereHeartLabel, hereStarLabel, hereCashLabel, heartLabel, starLabel, cashLabel, savedDateTimeLabel,
       OnSaveToCloudButtonClick, OnLoadFromCloudButtonClick);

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

void PopupCloudOverWrite::Init(const SaveUserInfo& clouds)
{
    const auto show = [](const SaveUserInfo& garden, Label& heart, Label& star, Label& cash)
    {
        heart.SetText(NumUtils::NumToString(garden.Heart));
        star.SetText(NumUtils::NumToString(garden.Star));
        cash.SetText(std::to_string(garden.Cash));
    };
    show(Save(), *hereHeartLabel, *hereStarLabel, *hereCashLabel);
    show(clouds, *heartLabel, *starLabel, *cashLabel);
    savedDateTimeLabel->Owner()->SetActive(clouds.savedDateTime > 0);    // older games didn't note it
    savedDateTimeLabel->SetTerm("UIMenu/Setting_LastSaveTime", WhenSaved(clouds.savedDateTime));
}

void PopupCloudOverWrite::Choose(Garden stays)
{
    SoundManager::PlayButton();
    _stays = stays;
    Close(true);
}
