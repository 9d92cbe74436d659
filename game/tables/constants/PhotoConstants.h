#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

struct PhotoConstants : Constants<PhotoConstants>
{
    int CameraToolTipCoolTime = 0;       // seconds until another animal wants to be photographed
    int CameraShootHeartGetValue = 0;    // hearts for a photo, as a percentage of one second's income

    // The player gets ShareCashGet gems for sharing a photo, but only for ShareCount photos a day.
    int ShareCashGet = 0, ShareCount = 0;

    FIELDS(CameraToolTipCoolTime, CameraShootHeartGetValue, ShareCashGet, ShareCount)
};
