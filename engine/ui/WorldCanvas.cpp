#include "engine/ui/WorldCanvas.h"

#include "engine/base/PerRun.h"

LAYOUT(WorldCanvas);

namespace
{
PerRun<std::vector<WorldCanvas*>> enabled;
}

const std::vector<WorldCanvas*>& WorldCanvas::All()
{
    return *enabled;
}

void WorldCanvas::OnEnable()
{
    enabled->push_back(this);
}

void WorldCanvas::OnDisable()
{
    std::erase(*enabled, this);
}
