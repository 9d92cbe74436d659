#include "game/sky/ConstellationStarsManager.h"

#include "engine/render/Stars.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationStarsGenerator.h"
#include "game/sky/OtherStarsRenderer.h"

LAYOUT(ConstellationStarsManager);

void ConstellationStarsManager::AddStarObj(StarObject star)
{
    if (_starMap.emplace(star.info.id, _stars.size()).second)
        _stars.push_back(std::move(star));
}

const StarObject* ConstellationStarsManager::GetStarObject(int id) const
{
    const auto found = _starMap.find(id);
    return found == _starMap.end() ? nullptr : &_stars[found->second];
}

void ConstellationStarsManager::SetScale(int id, float scale)
{
    _stars[_starMap.at(id)].scale = scale;
    _hasChanged = true;
}

void ConstellationStarsManager::UpdateStarImageType()
{
    _hasChanged = true;
}

void ConstellationStarsManager::UpdateByRotate(const SkyView& view, bool isLabelVisible)
{
    for (StarObject& star : _stars)
        ShowLabel(star, isLabelVisible && view.Sees(star.info.position * CelestialSphereController::Radius));
}

void ConstellationStarsManager::ShowLabel(StarObject& star, bool isVisible)
{
    if (isVisible && star.isNamed && !star.label)
        star.label = ConstellationStarsGenerator::instance->MakeLabel(star.info);
    if (star.label)
        star.label->SetActive(isVisible);
}

// If a star has changed, for example while twinkling, rebuilds the mesh that all stars share.
void ConstellationStarsManager::OnLateUpdate()
{
    if (!std::exchange(_hasChanged, false))
        return;

    constexpr float metresPerSize = 0.6f;    // diameter of a star whose StarObject::size is 1
    auto* mesh = ConstellationStarsGenerator::instance->GetComponent<Stars>();
    mesh->sprite = EnumName(ConstellationStarsGenerator::instance->starImageType);

    std::vector<Stars::Star> stars;
    for (const StarObject& star : _stars)
        stars.push_back(
            {.position = star.info.position * CelestialSphereController::Radius,
             .size = star.size * star.scale * metresPerSize,
             .colour = {star.info.color.r, star.info.color.g, star.info.color.b, OtherStarsRenderer::Brightness(star.info.magnitude)}});
    mesh->Set(std::move(stars));
}
