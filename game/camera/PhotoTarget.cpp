#include "game/camera/PhotoTarget.h"

#include "engine/base/PerRun.h"

LAYOUT(PhotoTarget);

namespace
{
PerRun<std::vector<PhotoTarget*>> targets;
}

const std::vector<PhotoTarget*>& PhotoTarget::Instances()
{
    return *targets;
}

void PhotoTarget::OnEnable()
{
    targets->push_back(this);
}

void PhotoTarget::OnDisable()
{
    std::erase(*targets, this);
}
