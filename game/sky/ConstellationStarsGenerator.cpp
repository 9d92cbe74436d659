#include "game/sky/ConstellationStarsGenerator.h"

#include "game/core/PPManager.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationStarsManager.h"
#include "game/sky/OtherStarsRenderer.h"
#include "game/sky/SkyLabel.h"
#include "game/sky/StarBillboardSystem.h"

LAYOUT(ConstellationStarsGenerator, minStarSize, maxStarSize, starScale, starImageType);

Ref<ConstellationStarsGenerator> ConstellationStarsGenerator::instance;

namespace
{
std::string TermOf(const StarInfo& star)
{
    return "StarName2/" + star.name;
}
}

void ConstellationStarsGenerator::OnCreate()
{
    instance = this;
    starImageType = ParseEnum<StarImageType>(PPManager::GetStarTheme()).value_or(StarImageType::StarType1);
    const StarDB& db = CelestialSphereController::instance->Stars();
    for (const StarInfo& info : db.GetConstellationStarInfoList())
        ConstellationStarsManager::Instance()->AddStarObj(
            {.info = info,
             .size = starScale * (maxStarSize * OtherStarsRenderer::ShareOfSize(info.magnitude) + minStarSize),
             .isNamed = !info.name.empty() && Texts::Has(TermOf(info))});
    isReady = true;
}

Object* ConstellationStarsGenerator::MakeLabel(const StarInfo& star)
{
    Object* label = Layout::Create("StarLabel", Owner());
    label->SetLocalPosition(star.position * CelestialSphereController::Radius);
    auto* name = label->GetComponentInChildren<SkyLabel>(true);
    name->SetTerm(TermOf(star));
    name->magnitude = star.magnitude;
    StarBillboardSystem::Instance()->Attach(label);
    return label;
}
