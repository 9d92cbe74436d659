#include "game/films/IslandSoon.h"

#include "engine/picture/Atmosphere.h"
#include "game/backend/MyNetManager.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"

LAYOUT(IslandSoon, train, camera, figure, figureTime);

void IslandSoon::OnStart()
{
    ConstellationManager& figures = *ConstellationManager::Instance();
    for (const std::string& known : MyNetManager::ZodiacList())
        figures.AddHaveConstellation(known);
    figures.SetLineInConstellation(true);
    train->CallTrain();
    Run(_drawFigure());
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
