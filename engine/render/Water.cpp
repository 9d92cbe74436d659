#include "engine/render/Water.h"

LAYOUT(Water, mirrored, height);

Water* Water::Mirroring()
{
    const auto found = std::ranges::find_if(All(), [](const Water* water) { return water->mirrored.bits != 0; });
    return found == All().end() ? nullptr : *found;
}
