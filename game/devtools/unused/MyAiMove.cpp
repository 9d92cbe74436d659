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
    const float progress = duration > 0 ? std::clamp(static_cast<float>((time - startTime) / duration), 0.0f, 1.0f) : 0,
                rest = 1 - progress;
    if (!curvePivotPoint)
        return walker.SetPosition(glm::mix(startPosition, endPosition, progress));

    // A quadratic Bézier curve, and its tangent
    const Vector3 pivot = *curvePivotPoint;
    const Vector3 position = rest * rest * startPosition + 2 * rest * progress * pivot + progress * progress * endPosition;
    walker.SetPosition(position);
    walker.LookAt(position + rest * (pivot - startPosition) + progress * (endPosition - pivot));
}

void MyAiMoveController::OnCreate()
{
    _system = MyAiMoveSystem::Instance();
    if (!_system->Register(*this))
        MyDebug::LogError("> MyAiMoveController: " + Owner()->name + " can't walk, because there are already " +
                          std::to_string(MyAiMoveSystem::MAX_WALKING_TRANSFORM) + " walkers");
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

// Splits the path into straight segments. Where it turns by more than five degrees, a curve rounds off the corner.
void MyAiMoveController::ResolvePath(const std::vector<Vector3>& pathPoints)
{
    constexpr float rounding = 0.5f;    // distance in metres from the corner to the ends of the curve that replaces it
    const float straight = std::cos(glm::radians(5.0f));
    ForceStopWalk();
    if (pathPoints.size() < 2)
        return;

    Vector3 from = pathPoints[0];
    for (size_t next = 1; next < pathPoints.size(); ++next)
    {
        const Vector3 corner = pathPoints[next];
        const Vector3 directionBefore = glm::normalize(corner - from);
        const Vector3 directionAfter = next + 1 < pathPoints.size() ? glm::normalize(pathPoints[next + 1] - corner) : directionBefore;
        if (glm::dot(directionBefore, directionAfter) >= straight)
        {
            AddNewSegment(from, corner, {});
            from = corner;
            continue;
        }
        AddNewSegment(from, corner - directionBefore * rounding, {});
        AddNewSegment(corner - directionBefore * rounding, corner + directionAfter * rounding, corner);
        from = corner + directionAfter * rounding;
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
    for (size_t index = 0; index < _controllers.size(); ++index)    // no iterators, because listeners may add and remove walkers
        if (const Ref<MyAiMoveController> walker = _controllers[index])
            walker->Walk(time);
}
