#include "game/sky/CloudSea.h"

#include "engine/picture/Atmosphere.h"
#include "engine/picture/Painted.h"

LAYOUT(CloudSea);

void CloudSea::OnLateUpdate()
{
    static constexpr Colour moonlight{0.87f, 0.78f, 1};
    if (const Atmosphere* air = Atmosphere::Current())
        GetComponent<Card>()->colour = Mix(air->skyHorizon, moonlight, 0.45f);
}
