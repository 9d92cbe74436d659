#pragma once

#include "engine/layout/Layout.h"
#include "game/core/Singletons.h"

// One stretch of a walk: straight on, or round a corner. When it begins and ends is known beforehand.
struct MyAiMoveSegment
{
    double startTime = 0;
    float duration = 0;    // seconds
    Vector3 startPosition{0}, endPosition{0};
    std::optional<Vector3> curvePivotPoint;    // the corner

    double EndTime() const { return startTime + duration; }

    Vector3 Direction() const;
    void Place(Object& walker, double time) const;
};

class IMyAiMoveEvents
{
public:
    virtual ~IMyAiMoveEvents() = default;
    virtual void OnSegmentCompleted(Vector3 direction) = 0;    // another one begins, this way
    virtual void OnPathCompleted() = 0;
};

// Somebody in a crowd: they only follow the clock along their way, and make way for nobody.
class MyAiMoveController : public Component
{
public:
    float speedForPath = 3;    // metres a second

    void AddEventListener(IMyAiMoveEvents* listener);    // the first one stays
    void MoveWithPathfinding(Vector3 fromPoint, Vector3 toPoint);
    void ResolvePath(const std::vector<Vector3>& pathPoints);

    void ForceStopWalk() { _segments.clear(); }

    const std::deque<MyAiMoveSegment>& Segments() const { return _segments; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    friend class MyAiMoveSystem;

    void AddNewSegment(Vector3 from, Vector3 to, std::optional<Vector3> curvePivotPoint);
    void Walk(double time);

    Ref<class MyAiMoveSystem> _system;
    std::deque<MyAiMoveSegment> _segments;
    IMyAiMoveEvents* _events = nullptr;
};

// Moves the whole crowd, once a frame.
class MyAiMoveSystem : public DestroyableSingleton<MyAiMoveSystem>
{
public:
    static constexpr size_t MAX_WALKING_TRANSFORM = 2500;

    bool Register(MyAiMoveController& walker);    // false when there are too many
    void Release(const MyAiMoveController& walker);

protected:
    void OnUpdate() override;

private:
    std::vector<Ref<MyAiMoveController>> _controllers;
};
