#include "game/sky/MilkyWayManager.h"

#include "engine/render/MilkyWay.h"

LAYOUT(MilkyWayManager, defaultExposure);

Ref<MilkyWayManager> MilkyWayManager::instance;

void MilkyWayManager::OnCreate()
{
    if (!instance)
        instance = this;
}

void MilkyWayManager::OnStart()
{
    GalaxyExposuree(0, defaultExposure, 2);
}

void MilkyWayManager::GalaxyExposuree(float fromValue, float toValue, float duration)
{
    auto* milkyWay = GetComponent<MilkyWay>();
    milkyWay->exposure = fromValue;
    Tween::Change(milkyWay, &MilkyWay::exposure, toValue, duration);
}
