#include "engine/picture/PictureEffect.h"

#include "engine/base/PerRun.h"

LAYOUT(PictureEffect, effect, values, order);

namespace
{
PerRun<std::vector<PictureEffect*>> enabled;
}

std::vector<PictureEffect*> PictureEffect::All()
{
    std::vector<PictureEffect*> all = *enabled;
    std::ranges::stable_sort(all, {}, &PictureEffect::order);
    return all;
}

void PictureEffect::OnEnable()
{
    enabled->push_back(this);
}

void PictureEffect::OnDisable()
{
    std::erase(*enabled, this);
}
