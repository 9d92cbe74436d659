#pragma once

#include "engine/objects/Component.h"

// Shows one of the figures on its sprite, each time another one.
class TitleConstellationImage : public Component
{
protected:
    void OnStart() override;
};
