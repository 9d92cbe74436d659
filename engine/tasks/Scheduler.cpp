#include "engine/tasks/Scheduler.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"

namespace
{
// A task's place in a queue. It counts only while the task still holds the same ticket.
struct Place
{
    uint32_t index;
    uint32_t ticket;
};

struct Alarm
{
    double time;
    Place place;

    bool operator<(const Alarm& other) const    // the earliest on top, then the one that waits longest
    {
        return time != other.time ? time > other.time : static_cast<int32_t>(place.ticket - other.place.ticket) > 0;
    }
};

class Alarms
{
public:
    void Add(Alarm alarm)
    {
        _heap.push_back(alarm);
        std::push_heap(_heap.begin(), _heap.end());
    }

    std::optional<Place> TakeDue(double now)
    {
        if (_heap.empty() || _heap.front().time > now)
            return {};

        std::pop_heap(_heap.begin(), _heap.end());
        const Place place = _heap.back().place;
        _heap.pop_back();
        return place;
    }

    void Clear() { _heap.clear(); }

private:
    std::vector<Alarm> _heap;
};

std::deque<Routine> routines;    // a deque: growing it moves nothing
std::vector<uint32_t> freeRoutines;
std::vector<Place> eachFrame, endOfFrame, ready;
Alarms alarms, realAlarms;
Routine* current = nullptr;
uint32_t lastTicket = 0;

Routine* Holder(Place place)
{
    Routine& routine = routines[place.index];
    return routine.ticket == place.ticket && routine.innermost ? &routine : nullptr;
}

double TimeOf(TaskWait::Kind wait)
{
    return wait == TaskWait::Kind::RealSeconds ? Clock::UnscaledTime() : Clock::Time();
}

bool Holds(Routine& routine)
{
    try
    {
        return !routine.test || routine.test(routine.condition);
    }
    catch (const std::exception& error)
    {
        MyDebug::LogError(std::string("> Task: ended by an error in its condition: ") + error.what());
        Scheduler::Kill(routine);
    }
    return false;
}

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
constexpr bool isPooled = false;    // so that the sanitizer sees each frame's end
#else
constexpr bool isPooled = true;
#endif
#endif

constexpr size_t PoolStep = 64, PoolLimit = 2048;
std::array<std::vector<void*>, PoolLimit / PoolStep + 1> framePool;
}

// --- frames ---

void* TaskFrame::Allocate(size_t size)
{
    const size_t step = (size + PoolStep - 1) / PoolStep;
    if (!isPooled || size > PoolLimit)
        return ::operator new(size);
    if (framePool[step].empty())
        return ::operator new(step * PoolStep);

    void* memory = framePool[step].back();
    framePool[step].pop_back();
    return memory;
}

void TaskFrame::Free(void* memory, size_t size)
{
    if (!isPooled || size > PoolLimit)
        ::operator delete(memory);
    else
        framePool[(size + PoolStep - 1) / PoolStep].push_back(memory);
}

void TaskFrame::Join(Entity* entity)
{
    owner = entity;
    if (entity->IsDestroyed())
    {
        isDoomed = true;
        return;
    }
    nextOfOwner = entity->_frames;
    linkOfOwner = &entity->_frames;
    if (nextOfOwner)
        nextOfOwner->linkOfOwner = &nextOfOwner;
    entity->_frames = this;
}

void TaskFrame::Leave()
{
    if (routine && routine->outlives && owner)
        --owner->_keepers;
    if (!linkOfOwner)
        return;

    *linkOfOwner = nextOfOwner;
    if (nextOfOwner)
        nextOfOwner->linkOfOwner = linkOfOwner;
    linkOfOwner = nullptr;
    nextOfOwner = nullptr;
}

void TaskFrame::Begin(Routine& running)
{
    routine = &running;
    running.hasDoomed |= isDoomed;
    if (running.outlives && owner)
        ++owner->_keepers;
}

void TaskPromise::unhandled_exception() const
{
    try
    {
        throw;
    }
    catch (const std::exception& error)
    {
        MyDebug::LogError(std::string("> Task: ended by an error: ") + error.what());
    }
    catch (...)
    {
        MyDebug::LogError("> Task: ended by an unknown error");
    }
}

// --- what tasks wait for ---

void Task::Inline::await_suspend(std::coroutine_handle<>) const
{
    Routine& routine = Scheduler::Current();
    frame->parent = routine.innermost;
    frame->Begin(routine);
    routine.innermost = frame;
}

void TaskWait::await_suspend(std::coroutine_handle<>) const
{
    Routine& routine = Scheduler::Current();
    routine.wait = kind;
    routine.test = nullptr;
    if (kind == Kind::Seconds || kind == Kind::RealSeconds)
    {
        // Later than now, so that a wait of 0 still lasts a frame.
        const double now = TimeOf(kind);
        routine.time = std::max(now + seconds, std::nextafter(now, std::numeric_limits<double>::max()));
    }
}

void WaitForCondition(bool (*test)(const void*), const void* condition)
{
    Routine& routine = Scheduler::Current();
    routine.wait = TaskWait::Kind::Condition;
    routine.test = test;
    routine.condition = condition;
}

void TaskHandle::await_suspend(std::coroutine_handle<>) const
{
    Scheduler::WaitFor(Scheduler::Current(), *Scheduler::Find(*this));
}

// --- the scheduler ---

TaskHandle Scheduler::Start(Task task, TaskTag tag, bool outlives)
{
    TaskFrame* frame = std::exchange(task._frame, nullptr);
    if (frame->isDoomed && !outlives)
    {
        frame->handle.destroy();
        return {};
    }

    if (freeRoutines.empty())
    {
        freeRoutines.push_back(static_cast<uint32_t>(routines.size()));
        routines.emplace_back().index = freeRoutines.back();
    }
    Routine& routine = routines[freeRoutines.back()];
    freeRoutines.pop_back();

    const uint32_t index = routine.index, life = routine.life;
    routine = Routine();
    routine.index = index;
    routine.life = life;
    routine.innermost = frame;
    routine.tag = tag;
    routine.outlives = outlives;
    frame->Begin(routine);

    Step(routine);
    return {index, life};
}

// Runs a task up to its next wait. A coroutine that awaits another one inline, or that ends, hands over here and not directly:
// a long chain of them would overflow the stack.
void Scheduler::Step(Routine& routine)
{
    Routine* const outer = std::exchange(current, &routine);
    routine.isRunning = true;
    do
    {
        routine.wait = TaskWait::Kind::Nothing;
        TaskFrame* const frame = routine.innermost;
        frame->handle.resume();
        if (frame->isDone)
            Unwind(routine, frame);
        if (routine.isKilled)
            Unwind(routine, nullptr);
        else if (routine.hasDoomed && !routine.outlives)
        {
            routine.hasDoomed = false;
            const TaskFrame* outermost = nullptr;
            for (const TaskFrame* step = routine.innermost; step; step = step->parent)
                outermost = step->isDoomed ? step : outermost;
            if (outermost)
            {
                Unwind(routine, outermost);
                routine.wait = TaskWait::Kind::Nothing;
            }
        }
    } while (routine.innermost && routine.wait == TaskWait::Kind::Nothing);
    routine.isRunning = false;
    current = outer;

    if (routine.innermost)
        File(routine);
    else
        Finish(routine);
}

// Ends the innermost coroutines up to this one, or all of them.
void Scheduler::Unwind(Routine& routine, const TaskFrame* last)
{
    while (TaskFrame* frame = routine.innermost)
    {
        const bool isLast = frame == last;
        routine.innermost = frame->parent;
        frame->handle.destroy();
        if (isLast)
            return;
    }
}

void Scheduler::File(Routine& routine)
{
    if (routine.wait == TaskWait::Kind::Task)
        return;    // the awaited one knows

    const Place place{routine.index, routine.ticket = ++lastTicket};
    switch (routine.wait)
    {
    case TaskWait::Kind::Seconds:
    case TaskWait::Kind::RealSeconds:
        if (routine.isPaused)
            routine.time -= TimeOf(routine.wait);
        else
            (routine.wait == TaskWait::Kind::Seconds ? alarms : realAlarms).Add({routine.time, place});
        break;
    case TaskWait::Kind::EndOfFrame:
        endOfFrame.push_back(place);
        break;
    case TaskWait::Kind::Nothing:
        ready.push_back(place);
        break;
    default:
        eachFrame.push_back(place);
    }
}

void Scheduler::Finish(Routine& routine)
{
    ++routine.life;
    routine.ticket = 0;
    freeRoutines.push_back(routine.index);
    for (const auto& [index, ticket] : std::exchange(routine.waiters, {}))
        if (Routine* waiter = Holder({index, ticket}))
            MakeReady(*waiter);
}

void Scheduler::MakeReady(Routine& routine)
{
    routine.wait = TaskWait::Kind::Nothing;
    File(routine);
}

void Scheduler::RunFrame()
{
    RunReady();

    static std::vector<Place> places;
    places.clear();
    std::swap(places, eachFrame);
    for (const Place place : places)
    {
        Routine* routine = Holder(place);
        if (!routine)
            continue;
        if (routine->isPaused || (routine->test && !Holds(*routine)))
            eachFrame.push_back(place);
        else
            Step(*routine);
    }

    for (auto [queue, now] : {std::pair(&alarms, Clock::Time()), std::pair(&realAlarms, Clock::UnscaledTime())})
        while (const std::optional<Place> place = queue->TakeDue(now))
            if (Routine* routine = Holder(*place))
                Step(*routine);

    RunReady();
}

void Scheduler::RunReady()
{
    std::vector<Place> paused;
    while (!ready.empty())
        for (const Place place : std::exchange(ready, {}))
            if (Routine* routine = Holder(place); routine && routine->isPaused)
                paused.push_back(place);
            else if (routine)
                Step(*routine);
    ready = std::move(paused);
}

void Scheduler::RunEndOfFrame()
{
    for (const Place place : std::exchange(endOfFrame, {}))
        if (Routine* routine = Holder(place); routine && routine->isPaused)
            endOfFrame.push_back(place);
        else if (routine)
            Step(*routine);
}

void Scheduler::EndTasksOf(Entity& owner)
{
    while (TaskFrame* frame = owner._frames)
    {
        *frame->linkOfOwner = frame->nextOfOwner;
        if (frame->nextOfOwner)
            frame->nextOfOwner->linkOfOwner = frame->linkOfOwner;
        frame->linkOfOwner = nullptr;
        frame->nextOfOwner = nullptr;

        Routine* routine = frame->routine;
        if (routine && routine->outlives)
            continue;
        frame->isDoomed = true;
        if (!routine)
            continue;
        if (std::exchange(routine->isRunning, true))
        {
            routine->hasDoomed = true;    // it goes on to its next wait
            continue;
        }

        Unwind(*routine, frame);
        routine->isRunning = false;
        if (routine->innermost)
            MakeReady(*routine);
        else
            Finish(*routine);
    }
}

Routine* Scheduler::Find(TaskHandle handle)
{
    return handle._life && handle._index < routines.size() && routines[handle._index].life == handle._life ? &routines[handle._index]
                                                                                                           : nullptr;
}

Routine& Scheduler::Current()
{
    return *current;
}

void Scheduler::Kill(Routine& routine)
{
    routine.isKilled = true;
    if (std::exchange(routine.isRunning, true))
        return;

    Unwind(routine, nullptr);
    routine.isRunning = false;
    Finish(routine);
}

void Scheduler::Pause(Routine& routine)
{
    if (std::exchange(routine.isPaused, true) || routine.isRunning)
        return;

    if (routine.wait == TaskWait::Kind::Seconds || routine.wait == TaskWait::Kind::RealSeconds)
    {
        routine.ticket = ++lastTicket;
        routine.time -= TimeOf(routine.wait);
    }
}

void Scheduler::Resume(Routine& routine)
{
    if (!std::exchange(routine.isPaused, false) || routine.isRunning)
        return;

    if (routine.wait == TaskWait::Kind::Seconds || routine.wait == TaskWait::Kind::RealSeconds)
    {
        routine.time += TimeOf(routine.wait);
        File(routine);
    }
}

void Scheduler::WaitFor(Routine& waiter, Routine& awaited)
{
    waiter.wait = TaskWait::Kind::Task;
    waiter.ticket = ++lastTicket;
    awaited.waiters.emplace_back(waiter.index, waiter.ticket);
}

std::vector<TaskHandle> Scheduler::Select(const std::function<bool(const Routine&)>& isWanted)
{
    std::vector<TaskHandle> handles;
    for (const Routine& routine : routines)
        if (routine.innermost && isWanted(routine))
            handles.push_back({routine.index, routine.life});
    return handles;
}

void Scheduler::Reset()
{
    for (const TaskHandle handle : Select([](const Routine&) { return true; }))
        handle.Kill();
    eachFrame.clear();
    endOfFrame.clear();
    ready.clear();
    alarms.Clear();
    realAlarms.Clear();
}

// --- the names that the game uses ---

TaskHandle Run(Task task, TaskTag tag)
{
    return Scheduler::Start(std::move(task), tag, false);
}

TaskHandle Outlive(Task task, TaskTag tag)
{
    return Scheduler::Start(std::move(task), tag, true);
}

bool TaskHandle::IsRunning() const
{
    return Scheduler::Find(*this) != nullptr;
}

void TaskHandle::Kill() const
{
    if (Routine* routine = Scheduler::Find(*this))
        Scheduler::Kill(*routine);
}

void TaskHandle::Pause() const
{
    if (Routine* routine = Scheduler::Find(*this))
        Scheduler::Pause(*routine);
}

void TaskHandle::Resume() const
{
    if (Routine* routine = Scheduler::Find(*this))
        Scheduler::Resume(*routine);
}

void Tasks::Kill(TaskTag tag)
{
    for (const TaskHandle handle : Scheduler::Select([&](const Routine& routine) { return routine.tag == tag; }))
        handle.Kill();
}

void Tasks::Pause(TaskTag tag)
{
    for (const TaskHandle handle : Scheduler::Select([&](const Routine& routine) { return routine.tag == tag; }))
        handle.Pause();
}

void Tasks::Resume(TaskTag tag)
{
    for (const TaskHandle handle : Scheduler::Select([&](const Routine& routine) { return routine.tag == tag; }))
        handle.Resume();
}

void Tasks::KillAll()
{
    for (const TaskHandle handle : Scheduler::Select([](const Routine& routine) { return !routine.outlives; }))
        handle.Kill();
}

int Tasks::Count()
{
    return static_cast<int>(Scheduler::Select([](const Routine&) { return true; }).size());
}

int Tasks::Count(TaskTag tag)
{
    return static_cast<int>(Scheduler::Select([&](const Routine& routine) { return routine.tag == tag; }).size());
}
