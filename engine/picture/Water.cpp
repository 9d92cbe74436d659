#include "engine/picture/Water.h"

#include "engine/base/PerRun.h"

LAYOUT(Water, mirrored, height);

namespace
{
PerRun<std::vector<Water*>> waters;
}

Water* Water::Mirroring()
{
    const auto found = std::ranges::find_if(*waters, [](const Water* water) { return water->mirrored.bits != 0; });
    return found == waters->end() ? nullptr : *found;
}

void Water::OnEnable()
{
    waters->push_back(this);
}

void Water::OnDisable()
{
    std::erase(*waters, this);
}
