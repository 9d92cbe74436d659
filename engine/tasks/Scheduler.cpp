#include "engine/tasks/Scheduler.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"

namespace
{
// A task's place in a queue. It counts only while the task still holds the same ticket.
struct Place
{
    Routine* routine;
    uint32_t ticket;

    Routine* Holder() const { return routine->ticket == ticket ? routine : nullptr; }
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

// Who waits for a frame or a condition: most tasks, so the list holds their coroutines themselves. Who leaves early leaves a gap.
class FrameList
{
public:
    void Add(TaskFrame* frame)
    {
        _frames[_count] = frame;
        frame->place = ++_count;
        if (_count == _frames.size())
            Grow();
    }

    void Leave(TaskFrame* frame)
    {
        if (const uint32_t place = std::exchange(frame->place, 0))
            (place <= _count && _frames[place - 1] == frame ? _frames : _taken)[place - 1] = nullptr;
    }

    // Calls visit(frame) for each one that waits now; they may wait again.
    template <class Visit>
    void TakeAll(Visit visit)
    {
        std::swap(_frames, _taken);
        _frames.resize(_taken.size());
        TaskFrame* const* const end = _taken.data() + std::exchange(_count, 0);
        for (TaskFrame* const* next = _taken.data(); next != end; ++next)
        {
            __builtin_prefetch(next[std::min<ptrdiff_t>(8, end - next - 1)]);
            if (TaskFrame* frame = *next)
            {
                frame->place = 0;
                visit(frame);
            }
        }
    }

private:
    [[gnu::noinline]] void Grow() { _frames.resize(_frames.size() * 2); }

    std::vector<TaskFrame*> _frames = std::vector<TaskFrame*>(64);
    std::vector<TaskFrame*> _taken;
    uint32_t _count = 0;
};

constexpr uint32_t ShelfSize = 256;
std::vector<std::unique_ptr<std::array<Routine, ShelfSize>>> shelves;    // growing them moves no routine
std::vector<Routine*> freeRoutines;
FrameList eachFrame;
std::vector<Place> endOfFrame, ready;
Alarms alarms, realAlarms;
uint32_t lastTicket = 0;

double TimeOf(Wait wait)
{
    return wait == Wait::RealSeconds ? Clock::UnscaledTime() : Clock::Time();
}

bool IsForTime(Wait wait)
{
    return wait == Wait::Seconds || wait == Wait::RealSeconds;
}

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
constexpr bool isPooled = false;    // so that the sanitizer sees each frame's end
#else
constexpr bool isPooled = true;
#endif
#endif

constexpr size_t PoolStep = 32, PoolLimit = 2048;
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
    routine.innermost->wait = kind;
    if (!IsForTime(kind))
        return;
    // Later than now, so that a wait of 0 still lasts a frame.
    const double now = TimeOf(kind);
    routine.time = std::max(now + seconds, std::nextafter(now, std::numeric_limits<double>::max()));
}

void WaitForCondition(bool (*test)(const void*), const void* condition)
{
    Routine& routine = Scheduler::Current();
    routine.innermost->wait = Wait::Condition;
    routine.test = test;
    routine.condition = condition;
}

void TaskHandle::await_suspend(std::coroutine_handle<>) const
{
    Scheduler::WaitFor(Scheduler::Current(), *Scheduler::Find(*this));
}

// --- the scheduler ---

// The task inside whose step we are; below it those that started or ended it. What somebody does to such a task is done after its step.
struct Scheduler::Running
{
    Running() { _running = this; }

    ~Running() { _running = outer; }

    void Enter(Routine* entered)
    {
        routine = entered;
        isDisturbed = false;
    }

    static Running* Find(const Routine& routine)
    {
        Running* running = _running;
        while (running && running->routine != &routine)
            running = running->outer;
        return running;
    }

    Routine* routine = nullptr;
    Running* const outer = _running;
    bool isDisturbed = false;
};

Scheduler::Running* Scheduler::_running = nullptr;

TaskHandle Scheduler::Start(Task task, TaskTag tag, bool outlives)
{
    TaskFrame* frame = std::exchange(task._frame, nullptr);
    if (frame->isDoomed && !outlives)
    {
        frame->Handle().destroy();
        return {};
    }

    if (freeRoutines.empty())
    {
        auto& shelf = *shelves.emplace_back(std::make_unique<std::array<Routine, ShelfSize>>());
        for (uint32_t place = ShelfSize; place-- > 0;)
        {
            shelf[place].index = static_cast<uint32_t>(shelves.size() - 1) * ShelfSize + place;
            freeRoutines.push_back(&shelf[place]);
        }
    }
    Routine& routine = *freeRoutines.back();
    freeRoutines.pop_back();

    const uint32_t index = routine.index, life = routine.life;
    routine = Routine();
    routine.index = index;
    routine.life = life;
    routine.innermost = frame;
    routine.tag = tag;
    routine.outlives = outlives;
    frame->Begin(routine);

    Running running;
    Step(running, frame);
    return {index, life};
}

// Runs a task up to its next wait.
void Scheduler::Step(Running& running, TaskFrame* frame)
{
    running.Enter(frame->routine);
    frame->wait = Wait::Nothing;
    frame->Handle().resume();
    if (frame->wait == Wait::Frame && !running.isDisturbed)
        eachFrame.Add(frame);
    else
        Settle(*running.routine);
}

// A coroutine that awaits another one inline, or that ends, hands over here and not directly: a long chain of them would overflow the stack.
void Scheduler::Settle(Routine& routine)
{
    while (true)
    {
        if (routine.innermost->isDone)
            Unwind(routine, routine.innermost);
        Obey(routine);
        if (!routine.innermost || routine.innermost->wait != Wait::Nothing)
            return Conclude(routine);
        routine.innermost->Handle().resume();
    }
}

// Does what was asked for while the task was running: to end it, or those of its coroutines whose objects are gone.
void Scheduler::Obey(Routine& routine)
{
    if (routine.isKilled)
        Unwind(routine, nullptr);
    while (std::exchange(routine.hasDoomed, false) && !routine.outlives)
    {
        const TaskFrame* outermost = nullptr;
        for (const TaskFrame* frame = routine.innermost; frame; frame = frame->parent)
            outermost = frame->isDoomed ? frame : outermost;
        if (outermost)
            Unwind(routine, outermost);
    }
}

// Ends the innermost coroutines up to this one, or all of them.
void Scheduler::Unwind(Routine& routine, const TaskFrame* last)
{
    while (TaskFrame* frame = routine.innermost)
    {
        const bool isLast = frame == last;
        eachFrame.Leave(frame);
        routine.innermost = frame->parent;
        frame->Handle().destroy();
        if (isLast)
            return;
    }
}

// The same for a task that waits.
void Scheduler::End(Routine& routine, const TaskFrame* last)
{
    Running running;
    running.Enter(&routine);
    Unwind(routine, last);
    Obey(routine);
    Conclude(routine);
}

void Scheduler::Conclude(Routine& routine)
{
    if (routine.innermost)
        File(routine);
    else
        Finish(routine);
}

void Scheduler::File(Routine& routine)
{
    const Wait wait = routine.innermost->wait;
    if (wait == Wait::Task)
        return;    // the awaited one knows

    routine.ticket = ++lastTicket;
    if (routine.isPaused)
        routine.time -= IsForTime(wait) ? TimeOf(wait) : 0;
    else if (IsForTime(wait))
        (wait == Wait::Seconds ? alarms : realAlarms).Add({routine.time, {&routine, routine.ticket}});
    else if (wait == Wait::EndOfFrame)
        endOfFrame.emplace_back(&routine, routine.ticket);
    else if (wait == Wait::Nothing)
        ready.emplace_back(&routine, routine.ticket);
    else
        eachFrame.Add(routine.innermost);
}

void Scheduler::Finish(Routine& routine)
{
    ++routine.life;
    routine.ticket = 0;
    freeRoutines.push_back(&routine);
    for (const auto& [waiter, ticket] : std::exchange(routine.waiters, {}))
        if (waiter->ticket == ticket)
        {
            waiter->innermost->wait = Wait::Nothing;
            File(*waiter);
        }
}

void Scheduler::RunFrame()
{
    Running running;
    RunReady(running);
    eachFrame.TakeAll([&](TaskFrame* frame) { frame->wait == Wait::Condition ? Test(running, frame) : Step(running, frame); });
    for (auto [queue, now] : {std::pair(&alarms, Clock::Time()), std::pair(&realAlarms, Clock::UnscaledTime())})
        while (const std::optional<Place> place = queue->TakeDue(now))
            if (const Routine* routine = place->Holder())
                Step(running, routine->innermost);
    RunReady(running);
}

// A condition is code of the game: it may fail, or end its own task.
void Scheduler::Test(Running& running, TaskFrame* frame)
{
    Routine& routine = *frame->routine;
    running.Enter(&routine);
    bool holds = false;
    try
    {
        holds = routine.test(routine.condition);
    }
    catch (const std::exception& error)
    {
        MyDebug::LogError(std::string("> Task: ended by an error in its condition: ") + error.what());
        Kill(routine);
    }

    if (running.isDisturbed)
    {
        Obey(routine);
        Conclude(routine);
    }
    else if (holds)
        Step(running, frame);
    else
        eachFrame.Add(frame);
}

void Scheduler::RunReady(Running& running)
{
    while (!ready.empty())
        for (const Place& place : std::exchange(ready, {}))
            if (const Routine* routine = place.Holder())
                Step(running, routine->innermost);
}

void Scheduler::RunEndOfFrame()
{
    Running running;
    for (const Place& place : std::exchange(endOfFrame, {}))
        if (const Routine* routine = place.Holder())
            Step(running, routine->innermost);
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
        if (Running* running = Running::Find(*routine))
            running->isDisturbed = routine->hasDoomed = true;    // it goes on to its next wait
        else
            End(*routine, frame);
    }
}

Routine* Scheduler::Find(TaskHandle handle)
{
    if (!handle._life)
        return nullptr;
    Routine& routine = (*shelves[handle._index / ShelfSize])[handle._index % ShelfSize];
    return routine.life == handle._life ? &routine : nullptr;
}

Routine& Scheduler::Current()
{
    return *_running->routine;
}

void Scheduler::Kill(Routine& routine)
{
    routine.isKilled = true;
    if (Running* running = Running::Find(routine))
        running->isDisturbed = true;
    else
        End(routine, nullptr);
}

void Scheduler::Pause(Routine& routine)
{
    if (std::exchange(routine.isPaused, true))
        return;
    if (Running* running = Running::Find(routine))
    {
        running->isDisturbed = true;
        return;
    }
    eachFrame.Leave(routine.innermost);
    File(routine);
}

void Scheduler::Resume(Routine& routine)
{
    if (!std::exchange(routine.isPaused, false) || Running::Find(routine))
        return;
    const Wait wait = routine.innermost->wait;
    routine.time += IsForTime(wait) ? TimeOf(wait) : 0;
    File(routine);
}

void Scheduler::WaitFor(Routine& waiter, Routine& awaited)
{
    waiter.innermost->wait = Wait::Task;
    waiter.ticket = ++lastTicket;
    awaited.waiters.emplace_back(&waiter, waiter.ticket);
}

std::vector<TaskHandle> Scheduler::Select(const std::function<bool(const Routine&)>& isWanted)
{
    std::vector<TaskHandle> handles;
    for (const auto& shelf : shelves)
        for (const Routine& routine : *shelf)
            if (routine.innermost && isWanted(routine))
                handles.push_back({routine.index, routine.life});
    return handles;
}

void Scheduler::Reset()
{
    for (const TaskHandle handle : Select([](const Routine&) { return true; }))
        handle.Kill();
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
