#pragma once

#include "engine/layout/Layout.h"

// The blue star on a button that earns points, seen while a race runs: <Sprite style="points"/>
class PointsMark : public Component
{
protected:
    void OnEnable() override;
};
