#include "game/sky/CloudSea.h"

#include "engine/picture/Atmosphere.h"
#include "engine/picture/Painted.h"

LAYOUT(CloudSea, moonlight);

void CloudSea::OnLateUpdate()
{
    static constexpr Colour moon{0.87f, 0.78f, 1};
    if (const Atmosphere* air = Atmosphere::Current())
        GetComponent<Card>()->colour = Mix(air->skyHorizon, moon, moonlight);
}
