#pragma once

#include "engine/layout/Layout.h"
#include "game/core/Singletons.h"

// One segment of a walker's path: a straight line, or a curve around a corner of the path.
struct MyAiMoveSegment
{
    double startTime = 0;    // Clock::Time() at which the walker reaches the segment
    float duration = 0;      // seconds
    Vector3 startPosition{0}, endPosition{0};
    std::optional<Vector3> curvePivotPoint;    // the corner that a curve rounds off; empty for a straight line

    double EndTime() const { return startTime + duration; }

    Vector3 Direction() const;
    void Place(Object& walker, double time) const;    // moves the walker to its position on the segment at this time
};

class IMyAiMoveEvents
{
public:
    virtual ~IMyAiMoveEvents() = default;
    virtual void OnSegmentCompleted(Vector3 direction) = 0;    // despite the name, called when a segment begins, with its direction
    virtual void OnPathCompleted() = 0;
};

// A component that moves its object along a path. Walkers don't avoid each other, which saves time when there are thousands of them.
class MyAiMoveController : public Component
{
public:
    float speedForPath = 3;    // metres per second

    void AddEventListener(IMyAiMoveEvents* listener);    // only the first listener is notified; others are ignored
    void MoveWithPathfinding(Vector3 fromPoint, Vector3 toPoint);
    void ResolvePath(const std::vector<Vector3>& pathPoints);    // starts walking from the first point to the last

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

// Moves all walkers, once per frame.
class MyAiMoveSystem : public DestroyableSingleton<MyAiMoveSystem>
{
public:
    static constexpr size_t MAX_WALKING_TRANSFORM = 2500;

    bool Register(MyAiMoveController& walker);    // returns false if there are already MAX_WALKING_TRANSFORM walkers
    void Release(const MyAiMoveController& walker);

protected:
    void OnUpdate() override;

private:
    std::vector<Ref<MyAiMoveController>> _controllers;
};
