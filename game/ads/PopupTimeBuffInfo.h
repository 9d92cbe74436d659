#pragma once

#include "game/progression/PopupBuffInfo.h"

// For a while hearts or stars come twice as fast.
class PopupTimeBuffInfo : public PopupBuffInfo
{
public:
    void Init(RewardType type, double delay);    // HeartBuff or StarBuff
};
