#include "game/sky/ConstellationStarsGenerator.h"

#include "engine/ui/Label.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationStarsManager.h"
#include "game/sky/OtherStarsRenderer.h"
#include "game/sky/StarBillboardSystem.h"

LAYOUT(ConstellationStarsGenerator, minStarSize, maxStarSize, starScale, starImageType);

Ref<ConstellationStarsGenerator> ConstellationStarsGenerator::instance;

namespace
{
std::string TermOf(const StarInfo& star)
{
    return "StarName2/" + star.name;
}

// Where two names would cover each other, the brighter star has it; figures come first.
std::set<int> StarsWithRoomForNames(const StarDB& db)
{
    constexpr float room = 0.055f;    // about 3 degrees
    std::vector<Vector3> taken;
    for (const ConstellationInfo& figure : db.constellations)
        taken.push_back(figure.namePlace);

    std::vector<StarInfo> stars = db.GetConstellationStarInfoList();
    std::erase_if(stars, [](const StarInfo& star) { return star.name.empty() || !Texts::Has(TermOf(star)); });
    std::ranges::stable_sort(stars, {}, &StarInfo::magnitude);
    std::set<int> ids;
    for (const StarInfo& star : stars)
        if (std::ranges::none_of(taken, [&](Vector3 place) { return glm::distance(place, star.position) < room; }))
        {
            ids.insert(star.id);
            taken.push_back(star.position);
        }
    return ids;
}
}

void ConstellationStarsGenerator::OnCreate()
{
    instance = this;
    const StarDB& db = CelestialSphereController::instance->Stars();
    const std::set<int> named = StarsWithRoomForNames(db);
    for (const StarInfo& info : db.GetConstellationStarInfoList())
        ConstellationStarsManager::Instance()->AddStarObj(
            {.info = info,
             .size = starScale * (maxStarSize * OtherStarsRenderer::ShareOfSize(info.magnitude) + minStarSize),
             .isNamed = named.contains(info.id)});
    isReady = true;
}

Object* ConstellationStarsGenerator::MakeLabel(const StarInfo& star)
{
    Object* label = Layout::Create("StarLabel", Owner());
    label->SetLocalPosition(star.position * CelestialSphereController::Radius);
    label->GetComponentInChildren<Label>(true)->SetTerm(TermOf(star));
    StarBillboardSystem::Instance()->Attach(label);
    return label;
}
