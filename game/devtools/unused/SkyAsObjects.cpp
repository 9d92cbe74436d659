#include "engine/render/Stars.h"
#include "engine/ui/Label.h"
#include "game/devtools/Workshop.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/OtherStarsRenderer.h"
#include "game/sky/StarBillboardSystem.h"

// Adds each star of the constellations as a separate object. The game itself draws all of them in a single draw call.
class ConstellationStarsRenderer : public Component
{
public:
    float minStarSize = 1;
    float maxStarSize = 100;

    void GenerateStars();
};

// Adds an object for each constellation. Its children are a label, and an object at the midpoint of each line. To print the positions of
// the constellations:
// ./play --trace ConstellationsRenderer --scene scStars --open SkyAsObjects
class ConstellationsRenderer : public Component
{
public:
    void GenerateConstellations();
};

// Adds an object to the sky for each constellation and for each of its stars.
class SkyAsObjects : public Component
{
public:
    Ref<ConstellationStarsRenderer> stars;
    Ref<ConstellationsRenderer> constellations;

protected:
    void OnStart() override
    {
        Owner()->AttachTo(CelestialSphereController::instance->Owner());
        stars->GenerateStars();
        constellations->GenerateConstellations();
    }
};

LAYOUT(ConstellationStarsRenderer, minStarSize, maxStarSize);
LAYOUT(ConstellationsRenderer);
LAYOUT(SkyAsObjects, stars, constellations);

static const bool isRegistered =
    Workshop::Add({Workshop::Page::Unused, "Sky as objects", [] { ::Create<SkyAsObjects>(); }, /*isInGarden*/ true});

namespace
{
void Clear(const Object& parent)
{
    for (Object* child : std::vector(parent.Children()))
        World::Destroy(child);
}
}

void ConstellationStarsRenderer::GenerateStars()
{
    Clear(*Owner());
    for (const StarInfo& info : CelestialSphereController::instance->Stars().GetConstellationStarInfoList())
    {
        Object* star = World::Create("star_" + std::to_string(info.id), Owner());
        star->SetLocalPosition(info.position * CelestialSphereController::Radius);
        const float size = maxStarSize * OtherStarsRenderer::ShareOfSize(info.magnitude) + minStarSize;
        star->AddComponent<Stars>()->Set({{.size = size, .colour = {info.color.r, info.color.g, info.color.b, 1}}});
    }
}

void ConstellationsRenderer::GenerateConstellations()
{
    Clear(*Owner());
    const StarDB& db = CelestialSphereController::instance->Stars();
    const auto positionOf = [&db](int star) { return db.GetStarInfo(star).position * CelestialSphereController::Radius; };
    for (const ConstellationInfo& info : db.constellations)
    {
        Object* constellation = World::Create(info.name, Owner());
        constellation->SetLocalPosition(db.GetMiddle(info) * CelestialSphereController::Radius);
        Object* label = Layout::Create("ConstellationLabel", constellation);
        label->name = "Label";
        StarBillboardSystem::Instance()->Attach(label);
        label->GetComponentInChildren<Label>(true)->SetText(info.name);
        for (size_t index = 0; index < info.lines.size(); ++index)
        {
            const auto [p0, p1] = info.lines[index];
            Object* line = World::Create("Line_" + std::to_string(index), constellation);
            line->SetLocalPosition((positionOf(p0) + positionOf(p1)) * 0.5f - constellation->LocalPosition());
        }
    }
}
