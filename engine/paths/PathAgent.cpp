#include "engine/paths/PathAgent.h"

#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/layout/Layout.h"
#include "engine/paths/Paths.h"

#include <recastnavigation/DetourObstacleAvoidance.h>

LAYOUT(PathAgent, speed, acceleration, turnSpeed, endDistance, radius, priority);

namespace
{
constexpr double SearchTime = 1;    // after so many seconds the way is looked for anew: others may have pushed it aside
constexpr float AvoidanceRange = 3;

PerRun<std::vector<PathAgent*>> agents;

Vector3 Flat(Vector3 vector)
{
    return {vector.x, 0, vector.z};
}

dtObstacleAvoidanceQuery& Avoidance()
{
    static const std::unique_ptr<dtObstacleAvoidanceQuery, void (*)(dtObstacleAvoidanceQuery*)> query = []
    {
        std::unique_ptr<dtObstacleAvoidanceQuery, void (*)(dtObstacleAvoidanceQuery*)> made(dtAllocObstacleAvoidanceQuery(),
                                                                                            dtFreeObstacleAvoidanceQuery);
        made->init(8, 1);
        return made;
    }();
    return *query;
}
}

void PathAgent::OnEnable()
{
    agents->push_back(this);
}

void PathAgent::OnDisable()
{
    std::erase(*agents, this);
    _velocity = Vector3(0);
}

void PathAgent::GoTo(Vector3 destination)
{
    _destination = destination;
    _isPending = true;
    _hasReachedEnd = false;
}

void PathAgent::ClearPath()
{
    _corners.clear();
    _isPending = false;
    _hasReachedEnd = false;
    _velocity = Vector3(0);
}

void PathAgent::Teleport(Vector3 position)
{
    ClearPath();
    Owner()->SetPosition(position);
}

float PathAgent::RemainingDistance() const
{
    if (_isPending)
        return std::numeric_limits<float>::infinity();

    float distance = 0;
    Vector3 from = Owner()->Position();
    for (size_t corner = _next; corner < _corners.size(); ++corner)
        distance += glm::distance(std::exchange(from, _corners[corner]), _corners[corner]);
    return distance;
}

void PathAgent::FindWay()
{
    _corners = Paths::Find(Owner()->Position(), _destination);
    _next = 0;
    _foundAt = Clock::Time();
    _isPending = false;
}

// Near it, and free to go on: a corner cut too early would end at the wall that it leads around.
bool PathAgent::HasPassed(Vector3 position, Vector3 corner, Vector3 next) const
{
    const float distance = glm::distance(Flat(position), Flat(corner));
    if (distance >= radius / 2 || distance < endDistance / 10)
        return distance < radius / 2;
    const Vector3 way = Flat(next - position);
    const Vector3 ahead = position + way * std::min(radius / std::max(glm::length(way), 1e-4f), 1.0f);
    return glm::distance(Flat(Paths::Step(position, ahead)), Flat(ahead)) < endDistance / 10;
}

// Towards the next corner, slower before the end.
Vector3 PathAgent::WantedVelocity()
{
    const Vector3 position = Owner()->Position();
    while (_next + 1 < _corners.size() && HasPassed(position, _corners[_next], _corners[_next + 1]))
        ++_next;

    const float remaining = RemainingDistance();
    _hasReachedEnd = remaining <= endDistance;
    if (_hasReachedEnd)
        return Vector3(0);
    const Vector3 way = Flat(_corners[_next] - position);
    return glm::length(way) < 1e-4f ? Vector3(0) : glm::normalize(way) * std::min(speed, std::sqrt(2 * acceleration * remaining));
}

Vector3 PathAgent::MakeWay(Vector3 wanted) const
{
    dtObstacleAvoidanceQuery& avoidance = Avoidance();
    avoidance.reset();
    const Vector3 position = Owner()->Position();
    int others = 0;
    for (const PathAgent* other : *agents)
    {
        const Vector3 place = other->Owner()->Position();
        const bool isStanding = other->isLocked || other->_velocity == Vector3(0);
        if (other == this || glm::distance(place, position) > AvoidanceRange || (other->priority < priority && !isStanding))
            continue;
        // Who stands in each other's way already would never get free.
        if (glm::distance(Flat(place), Flat(position)) < (radius + other->radius) / 2)
            continue;
        // Who stands at our very goal cannot be walked around.
        if (isStanding && glm::distance(Flat(place), Flat(_corners.back())) < radius + other->radius)
            continue;
        avoidance.addCircle(&place.x, other->radius, &other->_velocity.x, &other->_velocity.x);
        if (++others == 8)
            break;
    }
    if (others == 0)
        return wanted;

    constexpr dtObstacleAvoidanceParams params{0.4f, 2, 0.75f, 0.75f, 2.5f, 2.5f, 33, 7, 2, 3};
    Vector3 free = wanted;
    avoidance.sampleVelocityAdaptive(&position.x, radius, glm::length(wanted), &_velocity.x, &wanted.x, &free.x, &params);
    return free;
}

void PathAgent::Walk(float seconds)
{
    if (_isPending || (HasPath() && !_hasReachedEnd && Clock::Time() - _foundAt > SearchTime))
        FindWay();

    const bool isWalking = mayMove && !isStopped && !isLocked && HasPath() && !_hasReachedEnd;
    Vector3 wanted = isWalking ? WantedVelocity() : Vector3(0);
    if (!isWalking || _hasReachedEnd)
    {
        _velocity = Vector3(0);
        return;
    }

    wanted = MakeWay(wanted);
    const Vector3 change = wanted - Flat(_velocity);
    const float most = acceleration * seconds, amount = glm::length(change);
    const Vector3 velocity = Flat(_velocity) + (amount > most ? change * (most / amount) : change);
    // Who stands beside the ground, as one does getting up from a seat, walks onto it as well.
    const Vector3 before = Owner()->Position();
    Vector3 step = Paths::Step(before, before + velocity * seconds) - before;
    const float length = glm::length(Flat(step)), longest = glm::length(velocity) * seconds;
    if (length > longest)
        step *= longest / length;
    Owner()->SetPosition(before + step);
    _velocity = seconds > 0 ? Flat(step) / seconds : Vector3(0);

    if (mayTurn && glm::length(velocity) > 0.05f)
    {
        const float wantedAngle = glm::degrees(std::atan2(velocity.x, velocity.z)), angle = Owner()->Angles().y;
        const float turn = std::remainder(wantedAngle - angle, 360.0f);
        Owner()->SetAngles({0, angle + glm::clamp(turn, -turnSpeed * seconds, turnSpeed * seconds), 0});
    }
}

void PathAgent::RunAll()
{
    const auto seconds = static_cast<float>(Clock::DeltaTime());
    for (PathAgent* agent : *agents)
        World::Guard([&] { agent->Walk(seconds); });
}

const bool PathAgent::isHooked = (World::AddHook(World::Pass::Agents, RunAll), true);
