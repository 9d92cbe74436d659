#include "game/world/BusCarFleet.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Model.h"
#include "game/core/MyPauseObject.h"

LAYOUT(BusCarFleet, vehicles, road);
LAYOUT(BusCarControl);

void BusCarFleet::OnStart()
{
    constexpr float vehiclesPerMetre = 0.0225f;
    _roadPath = std::make_shared<const BezierPath>(MakeLoopPath(road));
    const float count = _roadPath->Length() * vehiclesPerMetre;
    for (int number = 0; static_cast<float>(number) < count; ++number)
    {
        Object* vehicle = World::Create("vehicle" + std::to_string(number), Owner());
        vehicle->AddComponent<Model>()->SetModel(vehicles[Random::Range(0, static_cast<int>(vehicles.size()))]);
        vehicle->AddComponent<Collider>();
        const float ratio = static_cast<float>(Random::Range(0.0, 0.8) + number) / count;
        vehicle->AddComponent<BusCarControl>()->Drive(_roadPath, std::min(ratio, 1.0f), number);
    }
}

bool BusCarFleet::IsOnRoad(Vector3 place)
{
    constexpr float beside = 1.3f;    // distance from the middle of a lane to a character just beside the road, in metres
    constexpr float step = 0.5f;      // distance between the points of the road that are checked, in metres
    const BezierPath* path = Current() ? Current()->_roadPath.get() : nullptr;
    for (float along = 0; path && along < path->Length(); along += step)
        if (glm::distance(path->At(along / path->Length()), place) < beside)
            return true;
    return false;
}

void BusCarControl::Drive(std::shared_ptr<const BezierPath> roadPath, float ratio, int number)
{
    constexpr float metresPerSecond = 9;
    _roadPath = std::move(roadPath);
    _carTopSpeed = metresPerSecond / _roadPath->Length();
    _ptIter = ratio;
    _number = number;
}

void BusCarControl::OnUpdate()
{
    constexpr float startingTime = 5;    // how long a car takes to reach its top speed, in seconds
    constexpr int checkInterval = 10;    // how many frames pass between checks of the road ahead
    if (MyPauseObject::IsPauseAll)
        return;
    if (Clock::FrameCount() % checkInterval == _number % checkInterval)
        _isStopped = !IsWayFree();
    if (_isStopped)
    {
        _carSpeed = 0;
        return;
    }

    const auto seconds = static_cast<float>(Clock::DeltaTime());
    _carSpeed = std::min(_carSpeed + seconds / startingTime, 1.0f);
    _ptIter += seconds * _carTopSpeed * _carSpeed;
    if (_ptIter > 1)
        _ptIter = 0;
    Owner()->SetPosition(_roadPath->At(_ptIter));
    Owner()->LookAt(Owner()->Position() + _roadPath->DirectionAt(_ptIter));
}

float BusCarControl::Ahead(const BusCarControl& other) const
{
    const float part = other._ptIter - _ptIter;
    return (part - std::floor(part)) * _roadPath->Length();
}

// Returns whether the road ahead is clear. Other cars are found by their positions along the road: with rays, two cars in a bend could each
// detect the other, and wait for ever. The ray below is only for characters and animals. Anything else that it hits, such as a tree beside
// a bend, doesn't stop the car.
bool BusCarControl::IsWayFree() const
{
    constexpr float farthest = 10;
    const Solid body = GetComponent<Collider>()->Body();
    const auto isAhead = [&](const BusCarControl* other)
    { return other != this && Ahead(*other) < farthest + body.half.z + other->GetComponent<Collider>()->Body().half.z; };
    if (std::ranges::any_of(All(), isAhead))
        return false;
    const Vector3 forward = Owner()->Forward();
    const Physics::Hit hit = Physics::Raycast({body.centre + forward * (body.half.z + 0.05f), forward}, farthest);
    return !hit || hit.object->Tag() != "Player";
}
