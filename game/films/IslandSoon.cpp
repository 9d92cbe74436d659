#include "game/films/IslandSoon.h"

#include "engine/picture/Atmosphere.h"
#include "engine/picture/Camera.h"
#include "game/backend/MyNetManager.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"

LAYOUT(IslandSoon, train, camera, figure, figureTime);

void IslandSoon::OnStart()
{
    Widen();
    ConstellationManager& figures = *ConstellationManager::Instance();
    for (const std::string& known : MyNetManager::ZodiacList())
        figures.AddHaveConstellation(known);
    figures.SetLineInConstellation(true);
    train->CallTrain();
    Run(_drawFigure());
}

// A longer screen shows more sky, and nobody is cut off at its sides.
void IslandSoon::Widen()
{
    constexpr float usual = 16 / 9.0f;
    auto* lens = camera->GetComponent<Camera>();
    const Vector2 picture = lens->PictureSize();
    const float height = std::tan(glm::radians(lens->fieldOfView / 2)) * std::max(picture.y / picture.x / usual, 1.0f);
    Tween::Change(lens, &Camera::fieldOfView, glm::degrees(2 * std::atan(height)), 2).Ease(Easing::InOutQuad);
}

Task IslandSoon::_drawFigure()
{
    co_await Seconds(figureTime);
    ConstellationManager& figures = *ConstellationManager::Instance();
    CelestialSphereController& sky = *CelestialSphereController::instance;
    figures.SetLineInConstellation(false);
    figures.filterConstellationIdType = ParseEnum<ConstellationIdType>(figure).value_or(ConstellationIdType::None);
    sky.SetConstellaionLineType(ConstellationLineType::NoAntiAliasing);    // bold
    sky.SetConstellationArtHaveAlpah(false);
    sky.SearchRotateImmediate(figure, SearchObjectHeightType::Middle);
    figures.SetLineInConstellation(true);
    co_await Seconds(1.2);
    figures.SetArtInContellation(true);
}

void IslandSoon::GoDark()
{
    Tween::Change(Atmosphere::Current(), &Atmosphere::exposure, Atmosphere::Dark, Fade).Ease(Easing::InQuad);
    for (Sprite* drawing : ConstellationManager::Instance()->GetConstellationTransform(figure)->GetComponentsInChildren<Sprite>())
        drawing->FadeTo(0, Fade);
}
