#include "engine/picture/MilkyWay.h"

#include "engine/base/PerRun.h"

LAYOUT(MilkyWay, exposure);

namespace
{
PerRun<std::vector<MilkyWay*>> bands;
}

MilkyWay* MilkyWay::Current()
{
    return bands->empty() ? nullptr : bands->back();
}

void MilkyWay::OnEnable()
{
    bands->push_back(this);
}

void MilkyWay::OnDisable()
{
    std::erase(*bands, this);
}
