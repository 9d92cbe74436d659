#include "game/ads/IslandTeaser.h"

#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"
#include "game/backend/MyNetManager.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"

LAYOUT(IslandTeaser, train, camera, figure, figureTime);

void IslandTeaser::OnStart()
{
    Widen();
    ConstellationManager& figures = *ConstellationManager::Instance();
    for (const std::string& known : MyNetManager::ZodiacList())
        figures.AddHaveConstellation(known);
    figures.SetLineInConstellation(true);
    train->CallTrain();
    Run(_drawFigure());
}

// Increases the vertical field of view on portrait screens narrower than 9:16. Otherwise, characters would be cut off at the sides.
void IslandTeaser::Widen()
{
    constexpr float referenceRatio = 16 / 9.0f;
    auto* lens = camera->GetComponent<Camera>();
    const Vector2 viewport = lens->ViewportSize();
    const float height = std::tan(glm::radians(lens->fieldOfView / 2)) * std::max(viewport.y / viewport.x / referenceRatio, 1.0f);
    Tween::Change(lens, &Camera::fieldOfView, glm::degrees(2 * std::atan(height)), 2).Ease(Easing::InOutQuad);
}

Task IslandTeaser::_drawFigure()
{
    co_await Seconds(figureTime);
    ConstellationManager& figures = *ConstellationManager::Instance();
    CelestialSphereController& sky = *CelestialSphereController::instance;
    figures.SetLineInConstellation(false);
    figures.filterConstellationIdType = ParseEnum<ConstellationIdType>(figure).value_or(ConstellationIdType::None);
    sky.SetConstellaionLineType(ConstellationLineType::NoAntiAliasing);    // draws thicker lines
    sky.SetConstellationArtHaveAlpah(false);
    sky.SearchRotateImmediate(figure, SearchObjectHeightType::Middle);
    figures.SetLineInConstellation(true);
    co_await Seconds(1.2);
    figures.SetArtInContellation(true);
}

void IslandTeaser::GoDark()
{
    Tween::Change(Atmosphere::Current(), &Atmosphere::exposure, Atmosphere::Dark, Fade).Ease(Easing::InQuad);
    for (Sprite* drawing : ConstellationManager::Instance()->GetConstellationTransform(figure)->GetComponentsInChildren<Sprite>())
        drawing->FadeTo(0, Fade);
}
