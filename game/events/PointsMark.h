#pragma once

#include "engine/layout/Layout.h"

// The yellow star on buttons that earn points in the current event. It is visible until the player has collected all the event's rewards.
// To add one to a button:
//
//     <Sprite style="points"/>
class PointsMark : public Component
{
protected:
    void OnEnable() override;
};
