#include "game/sky/ConstellationsGenerator.h"

#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"

LAYOUT(ConstellationsGenerator);

Ref<ConstellationsGenerator> ConstellationsGenerator::instance;

void ConstellationsGenerator::OnCreate()
{
    instance = this;
    const StarDB& stars = CelestialSphereController::instance->Stars();
    for (const ConstellationInfo& info : stars.constellations)
    {
        auto* constellation = World::Create(info.name, Owner())->AddComponent<ConstellationController>();
        constellation->Build(info, stars);
        ConstellationManager::Instance()->AddContellationInfo(info.name, constellation);
    }
    isReady = true;
}

Object* ConstellationsGenerator::GetConstellationTransform(std::string_view id) const
{
    return ConstellationManager::Instance()->GetConstellationTransform(id);
}
