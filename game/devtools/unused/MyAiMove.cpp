#include "game/devtools/unused/MyAiMove.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"
#include "engine/paths/Paths.h"

LAYOUT(MyAiMoveController, speedForPath);
LAYOUT(MyAiMoveSystem);

Vector3 MyAiMoveSegment::Direction() const
{
    const Vector3 way = endPosition - startPosition;
    return glm::length(way) > 0 ? glm::normalize(way) : Vector3(0);
}

void MyAiMoveSegment::Place(Object& walker, double time) const
{
    const float on = duration > 0 ? std::clamp(static_cast<float>((time - startTime) / duration), 0.0f, 1.0f) : 0, left = 1 - on;
    if (!curvePivotPoint)
        return walker.SetPosition(glm::mix(startPosition, endPosition, on));

    const Vector3 corner = *curvePivotPoint, position = left * left * startPosition + 2 * left * on * corner + on * on * endPosition;
    walker.SetPosition(position);
    walker.LookAt(position + left * (corner - startPosition) + on * (endPosition - corner));
}

void MyAiMoveController::OnCreate()
{
    _system = MyAiMoveSystem::Instance();
    if (!_system->Register(*this))
        MyDebug::LogError("There are too many walkers for " + Owner()->name);
}

void MyAiMoveController::OnDestroy()
{
    if (_system)
        _system->Release(*this);
}

void MyAiMoveController::AddEventListener(IMyAiMoveEvents* listener)
{
    if (!_events)
        _events = listener;
}

void MyAiMoveController::MoveWithPathfinding(Vector3 fromPoint, Vector3 toPoint)
{
    ResolvePath(Paths::Find(fromPoint, toPoint));
}

// Straight from corner to corner; sharp ones are rounded.
void MyAiMoveController::ResolvePath(const std::vector<Vector3>& pathPoints)
{
    constexpr float rounding = 0.5f;    // metres before and after a corner
    const float sharp = std::cos(glm::radians(5.0f));
    ForceStopWalk();
    if (pathPoints.size() < 2)
        return;

    Vector3 from = pathPoints[0];
    for (size_t next = 1; next < pathPoints.size(); ++next)
    {
        const Vector3 corner = pathPoints[next];
        const Vector3 into = glm::normalize(corner - from);
        const Vector3 out = next + 1 < pathPoints.size() ? glm::normalize(pathPoints[next + 1] - corner) : into;
        if (glm::dot(into, out) >= sharp)
        {
            AddNewSegment(from, corner, {});
            from = corner;
            continue;
        }
        AddNewSegment(from, corner - into * rounding, {});
        AddNewSegment(corner - into * rounding, corner + out * rounding, corner);
        from = corner + out * rounding;
    }
    if (_events)
        _events->OnSegmentCompleted(_segments.front().Direction());
}

void MyAiMoveController::AddNewSegment(Vector3 from, Vector3 to, std::optional<Vector3> curvePivotPoint)
{
    _segments.push_back({.startTime = _segments.empty() ? Clock::Time() : _segments.back().EndTime(),
                         .duration = glm::distance(from, to) / speedForPath,
                         .startPosition = from,
                         .endPosition = to,
                         .curvePivotPoint = curvePivotPoint});
}

void MyAiMoveController::Walk(double time)
{
    if (_segments.empty())
        return;
    _segments.front().Place(*Owner(), time);
    if (time <= _segments.front().EndTime())
        return;
    _segments.pop_front();
    if (!_events)
        return;
    if (_segments.empty())
        _events->OnPathCompleted();
    else
        _events->OnSegmentCompleted(_segments.front().Direction());
}

bool MyAiMoveSystem::Register(MyAiMoveController& walker)
{
    if (_controllers.size() >= MAX_WALKING_TRANSFORM)
        return false;
    _controllers.emplace_back(&walker);
    return true;
}

void MyAiMoveSystem::Release(const MyAiMoveController& walker)
{
    std::erase_if(_controllers, [&](const Ref<MyAiMoveController>& each) { return !each || each.Get() == &walker; });
}

void MyAiMoveSystem::OnUpdate()
{
    const double time = Clock::Time();
    for (size_t place = 0; place < _controllers.size(); ++place)    // a listener may bring or send away others
        if (const Ref<MyAiMoveController> walker = _controllers[place])
            walker->Walk(time);
}
