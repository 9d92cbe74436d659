#include "game/sky/CloudSea.h"

#include "engine/render/Atmosphere.h"
#include "engine/render/WorldDrawable.h"

LAYOUT(CloudSea, moonlight);

void CloudSea::OnLateUpdate()
{
    static constexpr Colour moon{0.87f, 0.78f, 1};
    if (const Atmosphere* atmosphere = Atmosphere::Current())
        GetComponent<SpriteBillboard>()->colour = Mix(atmosphere->skyHorizon, moon, moonlight);
}
