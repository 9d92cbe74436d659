#include "game/sky/CelestialSphereController.h"

#include "engine/picture/Camera.h"
#include "game/core/PPManager.h"
#include "game/sky/Astronomy.h"
#include "game/sky/ConstellationManager.h"
#include "game/sky/MoonPhase.h"
#include "game/sky/OtherStarsRenderer.h"
#include "game/sky/SolarSystem.h"
#include "game/sky/StarBillboardSystem.h"

LAYOUT(CelestialSphereController, northPositionCursor);

Ref<CelestialSphereController> CelestialSphereController::instance;

namespace
{
Quaternion Turn(Vector3 axis, float degrees)
{
    return glm::angleAxis(glm::radians(degrees), axis);
}

// Now, if it is night there; else nine o'clock this evening.
Ticks Tonight()
{
    constexpr int dusk = 20;
    constexpr int dawn = 6;
    const Ticks now = Clock::LocalNow();
    DateTime evening = DateTime::FromTicks(now);
    if (evening.Hour >= dusk || evening.Hour < dawn)
        return Clock::UtcNow();
    evening = {evening.Year, evening.Month, evening.Day, 21};
    return evening.ToTicks() - Clock::UtcOffset();
}
}

void CelestialSphereController::OnCreate()
{
    if (instance)
    {
        World::Destroy(this);
        return;
    }
    instance = this;

    // The catalogue tells where stars stood in 2000; planets stand where they are today.
    const Quaternion precession = Astronomy::Precession(MoonPhase::DateToJD(Clock::UtcNow()));
    _starDB = StarDB::Load();
    for (StarInfo& star : _starDB.starInfoList)
        star.position = precession * star.position;
    for (ConstellationInfo& figure : _starDB.constellations)
        figure.namePlace = precession * figure.namePlace;
}

void CelestialSphereController::OnStart()
{
    Owner()->GetComponentInChildren<OtherStarsRenderer>(true)->Setup(_starDB.GetOtherStarInfoList(), Radius, _minOtherStarSize,
                                                                     _maxOtherStarSize);
    ShowTonight();
    EnableAutoRotate(0.1f);
}

// Who comes back after a while finds another evening.
void CelestialSphereController::OnPause(bool isPaused)
{
    constexpr Ticks aWhile = TicksPerHour;
    if (isPaused)
        _pausedAt = Clock::UtcNow();
    else if (Clock::UtcNow() - _pausedAt > aWhile && !_SearchRotateHandler.IsRunning())
        ShowTonight();
}

// The pole stands as high as the place lies north; the sky turns about it, and all of it about the vertical.
Quaternion CelestialSphereController::RotationOver(float latitude, float longitude, Ticks utc) const
{
    const double siderealAngle = (Astronomy::SiderealTime(MoonPhase::DateToJD(utc)) + longitude / 15.0) * 15;
    const Vector3 pole(0, std::sin(glm::radians(latitude)), std::cos(glm::radians(latitude)));
    return Turn(pole, static_cast<float>(siderealAngle)) * Turn({1, 0, 0}, 90 - latitude);
}

void CelestialSphereController::SetRotate(float latitude, float longitude, float offsetAngleY)
{
    const Quaternion offset = Turn({0, 1, 0}, offsetAngleY);
    Owner()->SetRotation(offset * RotationOver(latitude, longitude, Clock::UtcNow()));
    if (northPositionCursor)
        northPositionCursor->SetRotation(offset);
}

void CelestialSphereController::ShowTonight()
{
    constexpr float usualLatitude = 40;
    constexpr float equatorHeight = 6;    // degrees over the garden, where otherwise only the lowest stars would pass

    float latitude = PPManager::GetCachedLatitude();
    float longitude = PPManager::GetCachedLongitude();
    if (latitude == 0 && longitude == 0)    // nobody has told: the clock knows about how far east it is
    {
        latitude = usualLatitude;
        longitude = static_cast<float>(Clock::UtcOffset() / TicksPerMinute) / 4;
    }

    // The garden looks to where the Sun stands at noon, and the sky leans down to it.
    const Quaternion window = Turn({0, 1, 0}, latitude < 0 ? 0 : 180);
    const Quaternion lean = Turn({1, 0, 0}, 90 - std::abs(latitude) - equatorHeight);
    Owner()->SetRotation(lean * window * RotationOver(latitude, longitude, Tonight()));
}

void CelestialSphereController::EnableAutoRotate(float speed)
{
    if (!_autoRotateHandle.IsRunning())
        _autoRotateHandle = Run(_autoRotate(speed));
}

void CelestialSphereController::DisableAutoRotate()
{
    _autoRotateHandle.Kill();
}

Task CelestialSphereController::_autoRotate(float speed)
{
    while (true)
    {
        Owner()->Rotate({0, speed * static_cast<float>(Clock::DeltaTime()), 0});
        ConstellationManager::Instance()->UpdateAllConstellation(true, false);
        co_await NextFrame();
    }
}

void CelestialSphereController::SearchRotate(std::string_view constellationId, SearchObjectHeightType type)
{
    if (Object* target = ConstellationManager::Instance()->GetConstellationTransform(constellationId))
        Search(target, type, false, nullptr);
}

void CelestialSphereController::SearchRotateImmediate(std::string_view constellationId, SearchObjectHeightType type, Object* camera)
{
    if (Object* target = ConstellationManager::Instance()->GetConstellationTransform(constellationId))
        Search(target, type, true, camera);
}

void CelestialSphereController::SearchRotatePlanet(std::string_view planetId, SearchObjectHeightType type, bool rotateImmediate,
                                                   Object* camera)
{
    Search(ConstellationManager::Instance()->GetPlanetTransform(planetId), type, rotateImmediate, camera);
}

void CelestialSphereController::SearchRotateAtSolar(int index, SearchObjectHeightType type)
{
    Search(SolarSys()->planetRenderers.at(index)->Owner(), type, false, nullptr);
}

void CelestialSphereController::Search(Object* target, SearchObjectHeightType type, bool isImmediate, Object* camera)
{
    constexpr std::array<float, 5> heights{400, 200, 150, 0, -100};
    interpolationY = heights.at(static_cast<size_t>(type));
    _SearchRotateHandler.Kill();
    _autoRotateHandle.Kill();
    if (!camera && Camera::Main())
        camera = Camera::Main()->Owner();
    _SearchRotateHandler = Run(_searchRotate(target, camera, isImmediate));
}

Task CelestialSphereController::_searchRotate(Ref<Object> target, Ref<Object> camera, bool isImmediate)
{
    while (target && camera)
    {
        const float share = isImmediate ? 1 : std::min(1.0f, _rotateSpeed * static_cast<float>(Clock::DeltaTime()));
        if (!TurnTowards(*target, *camera, share))
            break;
        StarBillboardSystem::Instance()->UpdateBillboardRotate();
        ConstellationManager::Instance()->UpdateAllConstellation(true, false);
        co_await NextFrame();
    }
    ConstellationManager::Instance()->UpdateAllConstellation(false, false);
}

// Turns the sky by a share of the way that brings the target before the raised eye. False when it is there.
bool CelestialSphereController::TurnTowards(const Object& target, const Object& camera, float share)
{
    const Vector3 centre = Owner()->Position();
    const Vector3 eye = camera.Position() + Vector3(0, interpolationY, 0) - centre;
    const Vector3 forward = camera.Forward();
    const Vector3 place = target.Position() - centre;
    if (glm::dot(forward, glm::normalize(place - eye)) >= dotLimit)
        return false;

    // Where the eye's view meets the sphere on which the target moves; its nearest point if it passes outside.
    const float nearest = -glm::dot(eye, forward);
    const float inside = glm::dot(place, place) - glm::dot(eye, eye) + nearest * nearest;
    const Vector3 goal = glm::normalize(eye + forward * (nearest + std::sqrt(std::max(0.0f, inside))));

    const Vector3 from = glm::normalize(place);
    Vector3 axis = glm::cross(from, goal);
    if (glm::length(axis) < 1e-5f)    // they are opposite: any way round will do
        axis = glm::cross(from, std::abs(from.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0));
    const float angle = std::atan2(glm::length(glm::cross(from, goal)), glm::dot(from, goal));
    Owner()->Rotate(axis, glm::degrees(angle) * share);
    return true;
}

void CelestialSphereController::StopRotate()
{
    if (!_SearchRotateHandler.IsRunning())
        return;
    _SearchRotateHandler.Kill();
    _autoRotateHandle.Kill();
}

void CelestialSphereController::LookRotation(Vector3 targetPosition)
{
    const Quaternion look = glm::quatLookAtLH(glm::normalize(targetPosition), Vector3(0, 1, 0));
    Owner()->SetRotation(glm::inverse(look) * Owner()->Rotation());
}

void CelestialSphereController::SetConstellationArtHaveAlpah(bool isHaveAlpha)
{
    isArtHaveAlpha = isHaveAlpha;
    ConstellationManager::Instance()->UpdateAllConstellation(true, false);
}

SolarSystem* CelestialSphereController::SolarSys() const
{
    return Owner()->GetComponentInChildren<::SolarSystem>(true);
}
