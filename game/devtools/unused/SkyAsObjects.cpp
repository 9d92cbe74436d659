#include "engine/render/Stars.h"
#include "engine/ui/Label.h"
#include "game/devtools/Workshop.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/OtherStarsRenderer.h"
#include "game/sky/StarBillboardSystem.h"

// The sky that the game draws as a whole, taken apart into objects that one can look at: ./play --trace ConstellationsRenderer --scene
// scStars --open SkyAsObjects
class ConstellationStarsRenderer : public Component
{
public:
    float minStarSize = 1;
    float maxStarSize = 100;

    void GenerateStars();
};

class ConstellationsRenderer : public Component
{
public:
    void GenerateConstellations();
};

class SkyAsObjects : public Component
{
public:
    Ref<ConstellationStarsRenderer> stars;
    Ref<ConstellationsRenderer> figures;

protected:
    void OnStart() override
    {
        Owner()->AttachTo(CelestialSphereController::instance->Owner());
        stars->GenerateStars();
        figures->GenerateConstellations();
    }
};

LAYOUT(ConstellationStarsRenderer, minStarSize, maxStarSize);
LAYOUT(ConstellationsRenderer);
LAYOUT(SkyAsObjects, stars, figures);

static const bool isInDrawer =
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
    const auto place = [&db](int star) { return db.GetStarInfo(star).position * CelestialSphereController::Radius; };
    for (const ConstellationInfo& info : db.constellations)
    {
        Object* figure = World::Create(info.name, Owner());
        figure->SetLocalPosition(db.GetMiddle(info) * CelestialSphereController::Radius);
        Object* label = Layout::Create("ConstellationLabel", figure);
        label->name = "Label";
        StarBillboardSystem::Instance()->Attach(label);
        label->GetComponentInChildren<Label>(true)->SetText(info.name);
        for (size_t index = 0; index < info.lines.size(); ++index)
        {
            const auto [p0, p1] = info.lines[index];
            Object* line = World::Create("Line_" + std::to_string(index), figure);
            line->SetLocalPosition((place(p0) + place(p1)) * 0.5f - figure->LocalPosition());
        }
    }
}
