#pragma once

#include "engine/objects/Listed.h"
#include "engine/ui/Label.h"

// The name of something in the sky. In the haze below the horizon it is as faint. Where names would cover each other or the Moon, the brighter
// thing has the place.
class SkyLabel : public Listed<SkyLabel, Label>
{
public:
    float magnitude = 0;    // as of stars: less is brighter
    Ref<Widget> body;       // what it names, if that is wider than a star

    SkyLabel() { alpha = 0; }    // until there is room

    static void MakeRoom();    // for all that can be seen

private:
    float _seen = 0;
};
