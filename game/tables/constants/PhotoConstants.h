#pragma once

#include "engine/base/Fields.h"
#include "game/tables/constants/Constants.h"

// Photos
struct PhotoConstants : Constants<PhotoConstants>
{
    int CameraToolTipCoolTime = 0;           // seconds between bubbles that ask for one
    int CameraShootHeartGetValue = 0;        // percent of a second's income
    int ShareCashGet = 0, ShareCount = 0;    // gems for the first few that are shared in a day

    FIELDS(CameraToolTipCoolTime, CameraShootHeartGetValue, ShareCashGet, ShareCount)
};
