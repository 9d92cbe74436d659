#include "engine/picture/PictureEffect.h"

LAYOUT(PictureEffect, effect, values, dark, middle, light, order);

std::vector<PictureEffect*> PictureEffect::InOrder()
{
    std::vector<PictureEffect*> all = All();
    std::ranges::stable_sort(all, {}, &PictureEffect::order);
    return all;
}
