#include "game/world/LandWaterCtrl.h"

LAYOUT(LandWaterCtrl, EnableWaterReflection);

void LandWaterCtrl::OnCreate()
{
    if (!instance)
        instance = this;
}

void LandWaterCtrl::OnStart()
{
    _waterSurface = GetComponent<Water>();
    EnableWaterReflection(false);
}

void LandWaterCtrl::EnableWaterReflection(bool isEnable)
{
    if (_waterSurface)
        _waterSurface->mirrored = {isEnable ? 1u << static_cast<int>(Layer::Default) : 0u};
}
