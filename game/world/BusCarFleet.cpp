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
    const auto path = std::make_shared<const BezierPath>(MakeLoopPath(road));
    const float count = path->Length() * vehiclesPerMetre;
    for (int number = 0; static_cast<float>(number) < count; ++number)
    {
        Object* vehicle = World::Create("vehicle" + std::to_string(number), Owner());
        vehicle->AddComponent<Model>()->SetModel(vehicles[Random::Range(0, static_cast<int>(vehicles.size()))]);
        vehicle->AddComponent<Collider>();
        const float ratio = static_cast<float>(Random::Range(0.0, 0.8) + number) / count;
        vehicle->AddComponent<BusCarControl>()->Drive(path, std::min(ratio, 1.0f), number);
    }
}

void BusCarControl::Drive(std::shared_ptr<const BezierPath> roadPath, float ratio, int charId)
{
    constexpr float metresPerSecond = 9;
    _roadPath = std::move(roadPath);
    _carTopSpeed = metresPerSecond / _roadPath->Length();
    _ptIter = ratio;
    _charId = charId;
}

void BusCarControl::OnUpdate()
{
    constexpr float startingTime = 5;    // seconds
    constexpr int looksEvery = 10;       // frames, each car in another one
    if (MyPauseObject::IsPauseAll)
        return;
    if (Clock::FrameCount() % looksEvery == _charId % looksEvery)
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

// A car counts by its place on the road: where that turns, two would see and await each other for ever. Trees beside a bend don't count.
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
