#include "engine/tasks/Scheduler.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"

namespace
{
// A task in a queue, with the ticket that it got when it was added. Whenever the task is queued again, it gets a new ticket, which
// invalidates its older entries.
struct QueueEntry
{
    TaskState* task;
    uint32_t ticket;

    TaskState* ValidTask() const { return task->ticket == ticket ? task : nullptr; }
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
    void Add(Coroutine* coroutine)
    {
        _coroutines[_count] = coroutine;
        coroutine->queueNumber = ++_count;
        if (_count == _coroutines.size())
            Grow();
    }

    void Remove(Coroutine* coroutine)
    {
        if (const uint32_t number = std::exchange(coroutine->queueNumber, 0))
            (number <= _count && _coroutines[number - 1] == coroutine ? _coroutines : _taken)[number - 1] = nullptr;
    }

    // Empties the queue and calls visit(coroutine) for everything that was in it. `visit` may add the coroutine again, for the next frame.
    template <class Visit>
    void TakeAll(Visit visit)
    {
        std::swap(_coroutines, _taken);
        _coroutines.resize(_taken.size());
        Coroutine* const* const end = _taken.data() + std::exchange(_count, 0);
        for (Coroutine* const* next = _taken.data(); next != end; ++next)
        {
            __builtin_prefetch(next[std::min<ptrdiff_t>(8, end - next - 1)]);
            if (Coroutine* coroutine = *next)
            {
                coroutine->queueNumber = 0;
                visit(coroutine);
            }
        }
    }

private:
    [[gnu::noinline]] void Grow() { _coroutines.resize(_coroutines.size() * 2); }

    std::vector<Coroutine*> _coroutines = std::vector<Coroutine*>(64);    // the first `_count` are in use
    std::vector<Coroutine*> _taken;                                       // the coroutines that TakeAll is currently visiting
    uint32_t _count = 0;
};

constexpr uint32_t BlockSize = 256;
std::vector<std::unique_ptr<std::array<TaskState, BlockSize>>> taskBlocks;    // in blocks, so that no TaskState ever moves in memory
std::vector<TaskState*> freeTasks;

// The queues. Which of them a task is in depends on what it is waiting for.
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
std::array<std::vector<void*>, PoolLimit / PoolStep + 1> coroutinePool;
}

// --- coroutines ---

void* Coroutine::Allocate(size_t size)
{
    const size_t step = (size + PoolStep - 1) / PoolStep;
    if (!isPooled || size > PoolLimit)
        return ::operator new(size);
    if (coroutinePool[step].empty())
        return ::operator new(step * PoolStep);

    void* memory = coroutinePool[step].back();
    coroutinePool[step].pop_back();
    return memory;
}

void Coroutine::Free(void* memory, size_t size)
{
    if (!isPooled || size > PoolLimit)
        ::operator delete(memory);
    else
        coroutinePool[(size + PoolStep - 1) / PoolStep].push_back(memory);
}

void Coroutine::Join(Entity* entity)
{
    owner = entity;
    if (entity->IsDestroyed())
    {
        isDoomed = true;
        return;
    }
    nextOfOwner = entity->_coroutines;
    linkOfOwner = &entity->_coroutines;
    if (nextOfOwner)
        nextOfOwner->linkOfOwner = &nextOfOwner;
    entity->_coroutines = this;
}

void Coroutine::Leave()
{
    if (task && task->isService && owner)
        --owner->_keepers;
    if (!linkOfOwner)
        return;

    *linkOfOwner = nextOfOwner;
    if (nextOfOwner)
        nextOfOwner->linkOfOwner = linkOfOwner;
    linkOfOwner = nullptr;
    nextOfOwner = nullptr;
}

void Coroutine::Begin(TaskState& running)
{
    task = &running;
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
    TaskState& task = Scheduler::Current();
    coroutine->parent = task.innermost;
    coroutine->Begin(task);
    task.innermost = coroutine;
}

void TaskWait::await_suspend(std::coroutine_handle<>) const
{
    TaskState& task = Scheduler::Current();
    task.innermost->wait = kind;
    if (!IsTimed(kind))
        return;
    // Even a wait of 0 seconds must last a frame, so it ends at least slightly later than now.
    const double now = NowFor(kind);
    task.time = std::max(now + seconds, std::nextafter(now, std::numeric_limits<double>::max()));
}

void WaitForCondition(bool (*test)(const void*), const void* condition)
{
    TaskState& task = Scheduler::Current();
    task.innermost->wait = Wait::Condition;
    task.test = test;
    task.condition = condition;
}

void TaskHandle::await_suspend(std::coroutine_handle<>) const
{
    Scheduler::WaitFor(Scheduler::Current(), *Scheduler::Find(*this));
}

// --- the scheduler ---

// The task that is currently executing. If it starts or ends another task, a second Running is created for the other task, so the Running
// objects form a stack, linked by `outer`.
//
// An executing task can't be ended or paused at once. Instead, `hasRequest` is set, and the task ends or pauses at its next `co_await`.
struct Scheduler::Running
{
    Running() { _running = this; }

    ~Running() { _running = outer; }

    void Enter(TaskState* entered)
    {
        task = entered;
        hasRequest = false;
    }

    // Returns `nullptr` if the task isn't executing.
    static Running* Find(const TaskState& task)
    {
        Running* running = _running;
        while (running && running->task != &task)
            running = running->outer;
        return running;
    }

    TaskState* task = nullptr;
    Running* const outer = _running;
    bool hasRequest = false;
};

Scheduler::Running* Scheduler::_running = nullptr;

TaskHandle Scheduler::Start(Task unstarted, TaskTag tag, bool isService)
{
    Coroutine* coroutine = std::exchange(unstarted._coroutine, nullptr);
    if (coroutine->isDoomed && !isService)
    {
        coroutine->Handle().destroy();
        return {};
    }

    if (freeTasks.empty())
    {
        auto& block = *taskBlocks.emplace_back(std::make_unique<std::array<TaskState, BlockSize>>());
        for (uint32_t place = BlockSize; place-- > 0;)
        {
            block[place].index = static_cast<uint32_t>(taskBlocks.size() - 1) * BlockSize + place;
            freeTasks.push_back(&block[place]);
        }
    }
    TaskState& task = *freeTasks.back();
    freeTasks.pop_back();

    const uint32_t index = task.index, generation = task.generation;
    task = TaskState();
    task.index = index;
    task.generation = generation;
    task.innermost = coroutine;
    task.tag = tag;
    task.isService = isService;
    coroutine->Begin(task);

    Running running;
    Step(running, coroutine);
    return {index, generation};
}

// Resumes a task and lets it run until it waits again or ends. `coroutine` is the task's innermost coroutine.
void Scheduler::Step(Running& running, Coroutine* coroutine)
{
    running.Enter(coroutine->task);
    coroutine->wait = Wait::Nothing;
    coroutine->Handle().resume();
    if (coroutine->wait == Wait::Frame && !running.hasRequest)
        eachFrame.Add(coroutine);    // a shortcut for the most common case
    else
        Continue(*running.task);
}

// Runs a task until it waits or ends. Whenever a coroutine ends or awaits another one inline, it returns to this loop, which resumes the
// next one. If coroutines resumed each other directly, a long chain of them would overflow the stack.
void Scheduler::Continue(TaskState& task)
{
    while (true)
    {
        if (task.innermost->isDone)
            Unwind(task, task.innermost);
        ApplyKills(task);
        if (!task.innermost || task.innermost->wait != Wait::Nothing)
            return EnqueueOrFinish(task);
        task.innermost->Handle().resume();
    }
}

// Ends the whole task if it was killed while it was executing. Otherwise, ends the coroutines whose objects were destroyed, along with
// those that they await inline.
void Scheduler::ApplyKills(TaskState& task)
{
    if (task.isKilled)
        Unwind(task, nullptr);
    while (std::exchange(task.hasDoomed, false) && !task.isService)
    {
        const Coroutine* outermost = nullptr;
        for (const Coroutine* coroutine = task.innermost; coroutine; coroutine = coroutine->parent)
            outermost = coroutine->isDoomed ? coroutine : outermost;
        if (outermost)
            Unwind(task, outermost);
    }
}

void Scheduler::Unwind(TaskState& task, const Coroutine* last)
{
    while (Coroutine* coroutine = task.innermost)
    {
        const bool isLast = coroutine == last;
        eachFrame.Remove(coroutine);
        task.innermost = coroutine->parent;
        coroutine->Handle().destroy();
        if (isLast)
            return;
    }
}

void Scheduler::End(TaskState& task, const Coroutine* last)
{
    Running running;
    running.Enter(&task);
    Unwind(task, last);
    ApplyKills(task);
    EnqueueOrFinish(task);
}

void Scheduler::EnqueueOrFinish(TaskState& task)
{
    if (task.innermost)
        Enqueue(task);
    else
        Finish(task);
}

void Scheduler::Enqueue(TaskState& task)
{
    const Wait wait = task.innermost->wait;
    if (wait == Wait::Task)
        return;    // needs no queue: when the awaited task ends, Finish resumes this one

    task.ticket = ++lastTicket;
    if (task.isPaused)
        task.time -= IsTimed(wait) ? NowFor(wait) : 0;    // not queued until Resume; until then, `time` is the remaining seconds
    else if (IsTimed(wait))
        (wait == Wait::Seconds ? timers : realTimers).Add({task.time, {&task, task.ticket}});
    else if (wait == Wait::EndOfFrame)
        endOfFrame.emplace_back(&task, task.ticket);
    else if (wait == Wait::Nothing)
        ready.emplace_back(&task, task.ticket);
    else
        eachFrame.Add(task.innermost);
}

void Scheduler::Finish(TaskState& task)
{
    ++task.generation;
    task.ticket = 0;
    freeTasks.push_back(&task);
    for (const auto& [waiter, ticket] : std::exchange(task.waiters, {}))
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
    eachFrame.TakeAll([&](Coroutine* coroutine)
                      { coroutine->wait == Wait::Condition ? Test(running, coroutine) : Step(running, coroutine); });
    for (auto [queue, now] : {std::pair(&timers, Clock::Time()), std::pair(&realTimers, Clock::UnscaledTime())})
        while (const std::optional<QueueEntry> entry = queue->TakeDue(now))
            if (const TaskState* task = entry->ValidTask())
                Step(running, task->innermost);
    RunReady(running);
}

// Tests a task's condition, and resumes the task if the condition holds. Conditions are game code: they may throw an exception, or end or
// pause their own task.
void Scheduler::Test(Running& running, Coroutine* coroutine)
{
    TaskState& task = *coroutine->task;
    running.Enter(&task);
    bool holds = false;
    try
    {
        holds = task.test(task.condition);
    }
    catch (const std::exception& error)
    {
        MyDebug::LogError(std::string("> Task: ended by an exception in its condition: ") + error.what());
        Kill(task);
    }

    if (running.hasRequest)
    {
        ApplyKills(task);
        EnqueueOrFinish(task);
    }
    else if (holds)
        Step(running, coroutine);
    else
        eachFrame.Add(coroutine);
}

void Scheduler::RunReady(Running& running)
{
    while (!ready.empty())
        for (const QueueEntry& entry : std::exchange(ready, {}))
            if (const TaskState* task = entry.ValidTask())
                Step(running, task->innermost);
}

void Scheduler::RunEndOfFrame()
{
    Running running;
    for (const QueueEntry& entry : std::exchange(endOfFrame, {}))
        if (const TaskState* task = entry.ValidTask())
            Step(running, task->innermost);
}

void Scheduler::EndTasksOf(Entity& owner)
{
    while (Coroutine* coroutine = owner._coroutines)
    {
        *coroutine->linkOfOwner = coroutine->nextOfOwner;
        if (coroutine->nextOfOwner)
            coroutine->nextOfOwner->linkOfOwner = coroutine->linkOfOwner;
        coroutine->linkOfOwner = nullptr;
        coroutine->nextOfOwner = nullptr;

        TaskState* task = coroutine->task;
        if (task && task->isService)
            continue;
        coroutine->isDoomed = true;
        if (!task)
            continue;
        if (Running* running = Running::Find(*task))
            running->hasRequest = task->hasDoomed = true;    // the task is executing, so it runs until its next `co_await`
        else
            End(*task, coroutine);
    }
}

TaskState* Scheduler::Find(TaskHandle handle)
{
    if (!handle._generation)
        return nullptr;
    TaskState& task = (*taskBlocks[handle._index / BlockSize])[handle._index % BlockSize];
    return task.generation == handle._generation ? &task : nullptr;
}

TaskState& Scheduler::Current()
{
    return *_running->task;
}

void Scheduler::Kill(TaskState& task)
{
    task.isKilled = true;
    if (Running* running = Running::Find(task))
        running->hasRequest = true;
    else
        End(task, nullptr);
}

void Scheduler::Pause(TaskState& task)
{
    if (std::exchange(task.isPaused, true))
        return;
    if (Running* running = Running::Find(task))
    {
        running->hasRequest = true;
        return;
    }
    eachFrame.Remove(task.innermost);
    Enqueue(task);    // gives the task a new ticket, which invalidates its entry in any other queue
}

void Scheduler::Resume(TaskState& task)
{
    if (!std::exchange(task.isPaused, false) || Running::Find(task))
        return;
    const Wait wait = task.innermost->wait;
    task.time += IsTimed(wait) ? NowFor(wait) : 0;
    Enqueue(task);
}

void Scheduler::WaitFor(TaskState& waiter, TaskState& awaited)
{
    waiter.innermost->wait = Wait::Task;
    waiter.ticket = ++lastTicket;
    awaited.waiters.emplace_back(&waiter, waiter.ticket);
}

std::vector<TaskHandle> Scheduler::Select(const std::function<bool(const TaskState&)>& isWanted)
{
    std::vector<TaskHandle> handles;
    for (const auto& block : taskBlocks)
        for (const TaskState& task : *block)
            if (task.innermost && isWanted(task))
                handles.push_back({task.index, task.generation});
    return handles;
}

void Scheduler::Reset()
{
    for (const TaskHandle handle : Select([](const TaskState&) { return true; }))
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
    if (TaskState* task = Scheduler::Find(*this))
        Scheduler::Kill(*task);
}

void TaskHandle::Pause() const
{
    if (TaskState* task = Scheduler::Find(*this))
        Scheduler::Pause(*task);
}

void TaskHandle::Resume() const
{
    if (TaskState* task = Scheduler::Find(*this))
        Scheduler::Resume(*task);
}

void Tasks::Kill(TaskTag tag)
{
    for (const TaskHandle handle : Scheduler::Select([&](const TaskState& task) { return task.tag == tag; }))
        handle.Kill();
}

void Tasks::Pause(TaskTag tag)
{
    for (const TaskHandle handle : Scheduler::Select([&](const TaskState& task) { return task.tag == tag; }))
        handle.Pause();
}

void Tasks::Resume(TaskTag tag)
{
    for (const TaskHandle handle : Scheduler::Select([&](const TaskState& task) { return task.tag == tag; }))
        handle.Resume();
}

void Tasks::KillAll()
{
    for (const TaskHandle handle : Scheduler::Select([](const TaskState& task) { return !task.isService; }))
        handle.Kill();
}

int Tasks::Count()
{
    return static_cast<int>(Scheduler::Select([](const TaskState&) { return true; }).size());
}

int Tasks::Count(TaskTag tag)
{
    return static_cast<int>(Scheduler::Select([&](const TaskState& task) { return task.tag == tag; }).size());
}
