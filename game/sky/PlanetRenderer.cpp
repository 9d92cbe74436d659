#include "game/sky/PlanetRenderer.h"

#include "game/core/MyDeviceTime.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"
#include "game/sky/MoonPhase.h"
#include "game/sky/SolarSystem.h"
#include "game/sky/StarBillboardSystem.h"

LAYOUT(PlanetRenderer, planetId, planetSprite, nameLabel, explorationImg);
LAYOUT(SunRenderer);
LAYOUT(MoonRenderer);

void PlanetRenderer::OnCreate()
{
    _model = PlanetModel::Create(planetId);
}

void PlanetRenderer::OnStart()
{
    nameLabel->GetComponentInChildren<Label>(true)->SetTerm("StarName2/" + std::string(EnumName(planetId)));
    ShowName(ConstellationManager::Instance()->isLabelVisible);
    StarBillboardSystem::Instance()->Attach(Owner());
}

void PlanetRenderer::Setup(double distance, double baseScale, double julianDays)
{
    _distance = distance;
    _planetScale = _baseDiametersScale * baseScale;
    _model->Initialize(julianDays);
    Place();
}

void PlanetRenderer::Place()
{
    const float scale = Scale();
    Owner()->SetLocalPosition(_model->GetRectangularFromEquatorialCoords() * static_cast<float>(_distance));
    Owner()->SetLocalScale(scale);
    nameLabel->SetLocalScale(1 / scale);    // keeps its size
}

float PlanetRenderer::Scale() const
{
    return static_cast<float>(_model->GetDiameter() * _planetScale);
}

void PlanetRenderer::SetActive(bool value)
{
    Owner()->SetActive(value);
}

void PlanetRenderer::ShowName(bool isVisible)
{
    nameLabel->SetActive(isVisible);
}

void PlanetRenderer::EnableExplorationImg(bool enable)
{
    _isEnableExploration = enable;
    explorationImg->SetActive(enable && !_isActionProp);
}

void PlanetRenderer::SetActionProp(bool isActionProp)
{
    _isActionProp = isActionProp;
    explorationImg->SetActive(_isEnableExploration && !isActionProp);
}

void MoonRenderer::OnStart()
{
    PlanetRenderer::OnStart();
    _sun = CelestialSphereController::instance->SolarSys()->GetPlanetRenderer("Sun");
}

void MoonRenderer::Place()
{
    PlanetRenderer::Place();
    _phase = MoonPhase::GetMoonPhase(MyDeviceTime::DateTimeNow());
    planetSprite->SetSprite(Format("moon_{0:D2}", _phase));
}

float MoonRenderer::Scale() const
{
    return static_cast<float>(GetModel()->GetDiameter() / 30 * _baseDiametersScale);
}

// The pictures are lit from the right while the Moon grows, then from the left.
void MoonRenderer::OnLateUpdate()
{
    const Vector3 moon = GetModel()->GetRectangularFromEquatorialCoords();
    const Vector3 sun = _sun->GetModel()->GetRectangularFromEquatorialCoords();
    const Vector3 lit = glm::inverse(StarBillboardSystem::Instance()->Facing()) * (sun - moon * glm::dot(sun, moon));
    const bool isWaning = _phase > MoonPhase::MoonCycleLength / 2;
    const float turn = glm::degrees(std::atan2(lit.y, lit.x)) + (isWaning ? 180.0f : 0.0f);
    planetSprite->Owner()->SetLocalAngles({0, 0, turn});
}
