#pragma once

#include "engine/objects/Component.h"

// A picture of a random constellation, shown in the title scene while the player waits for the server.
class TitleConstellationImage : public Component
{
protected:
    void OnStart() override;
};
