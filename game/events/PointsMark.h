#pragma once

#include "engine/layout/Layout.h"

// The blue star on buttons that earn points in the current event. It is visible until the player has collected all of the event's rewards.
// To add one to a button:
//
//     <Sprite style="points"/>
class PointsMark : public Component
{
protected:
    void OnEnable() override;
};
