#pragma once

#include "game/progression/PopupBuffInfo.h"

// The popup that tells the player about a bonus: twice as many hearts or stars for a limited time.
class PopupTimeBuffInfo : public PopupBuffInfo
{
public:
    void Init(RewardType type, double delay);    // `type` is HeartBuff or StarBuff; the text appears after `delay` seconds
};
