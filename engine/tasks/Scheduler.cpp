#include "engine/tasks/Scheduler.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"

namespace
{
// A task in a queue, with the ticket that it got when it was added. Whenever the task is queued again, it gets a new ticket, which
// invalidates its older entries.
struct QueueEntry
{
    Routine* routine;
    uint32_t ticket;

    Routine* ValidRoutine() const { return routine->ticket == ticket ? routine : nullptr; }
};

struct Timer
{
    double time;
    QueueEntry entry;

    // The heap keeps its maximum on top, so the earlier of two timers must compare as greater. If both have the same time, the one that was
    // added first counts as the earlier one.
    bool operator<(const Timer& other) const
    {
        return time != other.time ? time > other.time : static_cast<int32_t>(entry.ticket - other.entry.ticket) > 0;
    }
};

class Timers
{
public:
    void Add(Timer timer)
    {
        _heap.push_back(timer);
        std::push_heap(_heap.begin(), _heap.end());
    }

    std::optional<QueueEntry> TakeDue(double now)
    {
        if (_heap.empty() || _heap.front().time > now)
            return {};

        std::pop_heap(_heap.begin(), _heap.end());
        const QueueEntry entry = _heap.back().entry;
        _heap.pop_back();
        return entry;
    }

    void Clear() { _heap.clear(); }

private:
    std::vector<Timer> _heap;
};

// The queue of coroutines that are waiting for the next frame or for a condition. Most coroutines are in this queue, so for speed, it holds
// pointers to them, without tickets. Removing a coroutine leaves `nullptr` in its place.
class FrameQueue
{
public:
    void Add(TaskFrame* frame)
    {
        _frames[_count] = frame;
        frame->queueNumber = ++_count;
        if (_count == _frames.size())
            Grow();
    }

    void Remove(TaskFrame* frame)
    {
        if (const uint32_t number = std::exchange(frame->queueNumber, 0))
            (number <= _count && _frames[number - 1] == frame ? _frames : _taken)[number - 1] = nullptr;
    }

    // Empties the queue and calls visit(frame) for each coroutine that was in it. `visit` may add the coroutine again, for the next frame.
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
                frame->queueNumber = 0;
                visit(frame);
            }
        }
    }

private:
    [[gnu::noinline]] void Grow() { _frames.resize(_frames.size() * 2); }

    std::vector<TaskFrame*> _frames = std::vector<TaskFrame*>(64);    // the first `_count` are in use
    std::vector<TaskFrame*> _taken;                                   // the coroutines that TakeAll is currently visiting
    uint32_t _count = 0;
};

constexpr uint32_t BlockSize = 256;
std::vector<std::unique_ptr<std::array<Routine, BlockSize>>> routineBlocks;    // all Routines, in blocks so that they never move in memory
std::vector<Routine*> freeRoutines;

// The queues, one for each thing that tasks can wait for.
FrameQueue eachFrame;
std::vector<QueueEntry> endOfFrame;
std::vector<QueueEntry> ready;    // tasks whose wait is over; they resume in the current or the next frame
Timers timers;                    // for Wait::Seconds
Timers realTimers;                // for Wait::RealSeconds
uint32_t lastTicket = 0;

// Returns the current time on the clock that this kind of wait uses.
double NowFor(Wait wait)
{
    return wait == Wait::RealSeconds ? Clock::UnscaledTime() : Clock::Time();
}

bool IsTimed(Wait wait)
{
    return wait == Wait::Seconds || wait == Wait::RealSeconds;
}

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
constexpr bool isPooled = false;    // so that the sanitizer detects any use of freed coroutines
#else
constexpr bool isPooled = true;
#endif
#endif

// Freed coroutine memory, for reuse. Sizes are rounded up to multiples of PoolStep bytes, and each size has its own list. Blocks of more
// than PoolLimit bytes aren't pooled.
constexpr size_t PoolStep = 32, PoolLimit = 2048;
std::array<std::vector<void*>, PoolLimit / PoolStep + 1> framePool;
}

// --- coroutines ---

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
    if (routine && routine->isService && owner)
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
    if (running.isService && owner)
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
        MyDebug::LogError(std::string("> Task: ended by an exception: ") + error.what());
    }
    catch (...)
    {
        MyDebug::LogError("> Task: ended by an exception of unknown type");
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
    if (!IsTimed(kind))
        return;
    // Even a wait of 0 seconds must last a frame, so it ends at least slightly later than now.
    const double now = NowFor(kind);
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

// The task that is currently executing. While it starts or ends another task, that task has its own Running, whose `outer` points back to
// this one. A task can't be ended or paused while it is executing: a request to do so only sets `hasRequest`, and takes effect at the
// task's next `co_await`.
struct Scheduler::Running
{
    Running() { _running = this; }

    ~Running() { _running = outer; }

    void Enter(Routine* entered)
    {
        routine = entered;
        hasRequest = false;
    }

    // Returns `nullptr` if the task isn't executing.
    static Running* Find(const Routine& routine)
    {
        Running* running = _running;
        while (running && running->routine != &routine)
            running = running->outer;
        return running;
    }

    Routine* routine = nullptr;
    Running* const outer = _running;
    bool hasRequest = false;
};

Scheduler::Running* Scheduler::_running = nullptr;

TaskHandle Scheduler::Start(Task task, TaskTag tag, bool isService)
{
    TaskFrame* frame = std::exchange(task._frame, nullptr);
    if (frame->isDoomed && !isService)
    {
        frame->Handle().destroy();
        return {};
    }

    if (freeRoutines.empty())
    {
        auto& block = *routineBlocks.emplace_back(std::make_unique<std::array<Routine, BlockSize>>());
        for (uint32_t place = BlockSize; place-- > 0;)
        {
            block[place].index = static_cast<uint32_t>(routineBlocks.size() - 1) * BlockSize + place;
            freeRoutines.push_back(&block[place]);
        }
    }
    Routine& routine = *freeRoutines.back();
    freeRoutines.pop_back();

    const uint32_t index = routine.index, generation = routine.generation;
    routine = Routine();
    routine.index = index;
    routine.generation = generation;
    routine.innermost = frame;
    routine.tag = tag;
    routine.isService = isService;
    frame->Begin(routine);

    Running running;
    Step(running, frame);
    return {index, generation};
}

// Resumes a task and lets it run until it waits again or ends. `frame` is its innermost coroutine.
void Scheduler::Step(Running& running, TaskFrame* frame)
{
    running.Enter(frame->routine);
    frame->wait = Wait::Nothing;
    frame->Handle().resume();
    if (frame->wait == Wait::Frame && !running.hasRequest)
        eachFrame.Add(frame);    // a shortcut for the most common case
    else
        Continue(*running.routine);
}

// Runs a task until it waits or ends. Whenever a coroutine ends or awaits another one inline, it returns to this loop, which resumes the
// next one. If coroutines resumed each other directly, a long chain of them would overflow the stack.
void Scheduler::Continue(Routine& routine)
{
    while (true)
    {
        if (routine.innermost->isDone)
            Unwind(routine, routine.innermost);
        ApplyKills(routine);
        if (!routine.innermost || routine.innermost->wait != Wait::Nothing)
            return EnqueueOrFinish(routine);
        routine.innermost->Handle().resume();
    }
}

// Ends the whole task if it was killed while it was executing. Otherwise, ends the coroutines whose objects were destroyed, along with
// those that they await inline.
void Scheduler::ApplyKills(Routine& routine)
{
    if (routine.isKilled)
        Unwind(routine, nullptr);
    while (std::exchange(routine.hasDoomed, false) && !routine.isService)
    {
        const TaskFrame* outermost = nullptr;
        for (const TaskFrame* frame = routine.innermost; frame; frame = frame->parent)
            outermost = frame->isDoomed ? frame : outermost;
        if (outermost)
            Unwind(routine, outermost);
    }
}

void Scheduler::Unwind(Routine& routine, const TaskFrame* last)
{
    while (TaskFrame* frame = routine.innermost)
    {
        const bool isLast = frame == last;
        eachFrame.Remove(frame);
        routine.innermost = frame->parent;
        frame->Handle().destroy();
        if (isLast)
            return;
    }
}

void Scheduler::End(Routine& routine, const TaskFrame* last)
{
    Running running;
    running.Enter(&routine);
    Unwind(routine, last);
    ApplyKills(routine);
    EnqueueOrFinish(routine);
}

void Scheduler::EnqueueOrFinish(Routine& routine)
{
    if (routine.innermost)
        Enqueue(routine);
    else
        Finish(routine);
}

void Scheduler::Enqueue(Routine& routine)
{
    const Wait wait = routine.innermost->wait;
    if (wait == Wait::Task)
        return;    // needs no queue: when the awaited task ends, Finish resumes this one

    routine.ticket = ++lastTicket;
    if (routine.isPaused)
        routine.time -= IsTimed(wait) ? NowFor(wait) : 0;    // not queued until Resume; until then, `time` is the remaining seconds
    else if (IsTimed(wait))
        (wait == Wait::Seconds ? timers : realTimers).Add({routine.time, {&routine, routine.ticket}});
    else if (wait == Wait::EndOfFrame)
        endOfFrame.emplace_back(&routine, routine.ticket);
    else if (wait == Wait::Nothing)
        ready.emplace_back(&routine, routine.ticket);
    else
        eachFrame.Add(routine.innermost);
}

void Scheduler::Finish(Routine& routine)
{
    ++routine.generation;
    routine.ticket = 0;
    freeRoutines.push_back(&routine);
    for (const auto& [waiter, ticket] : std::exchange(routine.waiters, {}))
        if (waiter->ticket == ticket)
        {
            waiter->innermost->wait = Wait::Nothing;
            Enqueue(*waiter);
        }
}

void Scheduler::RunFrame()
{
    Running running;
    RunReady(running);
    eachFrame.TakeAll([&](TaskFrame* frame) { frame->wait == Wait::Condition ? Test(running, frame) : Step(running, frame); });
    for (auto [queue, now] : {std::pair(&timers, Clock::Time()), std::pair(&realTimers, Clock::UnscaledTime())})
        while (const std::optional<QueueEntry> entry = queue->TakeDue(now))
            if (const Routine* routine = entry->ValidRoutine())
                Step(running, routine->innermost);
    RunReady(running);
}

// Tests a task's condition, and resumes the task if the condition holds. Conditions are game code: they may throw an exception, or end or
// pause their own task.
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
        MyDebug::LogError(std::string("> Task: ended by an exception in its condition: ") + error.what());
        Kill(routine);
    }

    if (running.hasRequest)
    {
        ApplyKills(routine);
        EnqueueOrFinish(routine);
    }
    else if (holds)
        Step(running, frame);
    else
        eachFrame.Add(frame);
}

void Scheduler::RunReady(Running& running)
{
    while (!ready.empty())
        for (const QueueEntry& entry : std::exchange(ready, {}))
            if (const Routine* routine = entry.ValidRoutine())
                Step(running, routine->innermost);
}

void Scheduler::RunEndOfFrame()
{
    Running running;
    for (const QueueEntry& entry : std::exchange(endOfFrame, {}))
        if (const Routine* routine = entry.ValidRoutine())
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
        if (routine && routine->isService)
            continue;
        frame->isDoomed = true;
        if (!routine)
            continue;
        if (Running* running = Running::Find(*routine))
            running->hasRequest = routine->hasDoomed = true;    // the task is executing, so it runs until its next `co_await`
        else
            End(*routine, frame);
    }
}

Routine* Scheduler::Find(TaskHandle handle)
{
    if (!handle._generation)
        return nullptr;
    Routine& routine = (*routineBlocks[handle._index / BlockSize])[handle._index % BlockSize];
    return routine.generation == handle._generation ? &routine : nullptr;
}

Routine& Scheduler::Current()
{
    return *_running->routine;
}

void Scheduler::Kill(Routine& routine)
{
    routine.isKilled = true;
    if (Running* running = Running::Find(routine))
        running->hasRequest = true;
    else
        End(routine, nullptr);
}

void Scheduler::Pause(Routine& routine)
{
    if (std::exchange(routine.isPaused, true))
        return;
    if (Running* running = Running::Find(routine))
    {
        running->hasRequest = true;
        return;
    }
    eachFrame.Remove(routine.innermost);
    Enqueue(routine);    // gives the task a new ticket, which invalidates its entry in any other queue
}

void Scheduler::Resume(Routine& routine)
{
    if (!std::exchange(routine.isPaused, false) || Running::Find(routine))
        return;
    const Wait wait = routine.innermost->wait;
    routine.time += IsTimed(wait) ? NowFor(wait) : 0;
    Enqueue(routine);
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
    for (const auto& block : routineBlocks)
        for (const Routine& routine : *block)
            if (routine.innermost && isWanted(routine))
                handles.push_back({routine.index, routine.generation});
    return handles;
}

void Scheduler::Reset()
{
    for (const TaskHandle handle : Select([](const Routine&) { return true; }))
        handle.Kill();
    endOfFrame.clear();
    ready.clear();
    timers.Clear();
    realTimers.Clear();
}

// --- functions of Task.h ---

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
    for (const TaskHandle handle : Scheduler::Select([](const Routine& routine) { return !routine.isService; }))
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
