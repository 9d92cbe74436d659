#pragma once

#include "engine/tasks/Task.h"

// The state of one task. A task consists of a coroutine and those that it awaits inline (see Task.h). Once the task has ended, its
// TaskState is reused for another one.
struct TaskState
{
    using Waiter = std::pair<TaskState*, uint32_t>;

    Coroutine* innermost = nullptr;         // the coroutine to resume; `nullptr` once the task has ended
    bool (*test)(const void*) = nullptr;    // for Wait::Condition: the task resumes when test(condition) returns true
    const void* condition = nullptr;
    double time = 0;    // for timed waits: when to resume or, while the task is paused, the remaining seconds
    TaskTag tag;
    std::vector<Waiter> waiters;    // tasks that wait for this one to end, each with the ticket that it got when it started waiting
    uint32_t ticket = 0;            // identifies the one queue entry that may resume the task; entries with another ticket are outdated
    uint32_t index = 0;             // index of this TaskState; stays the same when the TaskState is reused
    uint32_t generation = 1;        // changes when the task ends, which invalidates its handles
    bool isPaused = false;
    bool isKilled = false;
    bool hasDoomed = false;    // the owner of at least one of its coroutines was destroyed, see Coroutine::isDoomed
    bool isService = false;    // started with Outlive, so it doesn't end when the objects of its coroutines are destroyed
};

// Runs all tasks. Only the engine uses this class; game code uses Task.h. Each frame, it first resumes tasks that wait for the next frame,
// or for a condition that now holds, in the order in which they started waiting. Then come the tasks whose time is up, earliest first.
class Scheduler
{
public:
    static TaskHandle Start(Task unstarted, TaskTag tag, bool isService);

    static void RunFrame();
    static void RunEndOfFrame();

    // If one of these functions ends a task that is executing, the task still runs until its next `co_await`.
    static void Kill(TaskState& task);        // ends one task and all its coroutines
    static void EndTasksOf(Entity& owner);    // ends the coroutines of a destroyed object; those that await them inline continue
    static void Reset();                      // ends all tasks, even those started with Outlive

    static TaskState* Find(TaskHandle handle);    // `nullptr` if the task has ended
    static TaskState& Current();                  // the task that is executing; there must be one
    static void Pause(TaskState& task);
    static void Resume(TaskState& task);
    static void WaitFor(TaskState& waiter, TaskState& awaited);    // makes one task wait until the other has ended

    // Returns all unfinished tasks for which `isWanted` returns true.
    static std::vector<TaskHandle> Select(const std::function<bool(const TaskState&)>& isWanted);

private:
    struct Running;

    static void Step(Running& running, Coroutine* coroutine);
    static void Test(Running& running, Coroutine* coroutine);
    [[gnu::noinline]] static void Continue(TaskState& task);
    static void Enqueue(TaskState& task);    // queues the task according to what its innermost coroutine is waiting for
    static void RunReady(Running& running);

    // The steps for ending a task, or part of one. `last` is the outermost coroutine to end, or `nullptr` to end them all.
    static void End(TaskState& task, const Coroutine* last);    // for a task that isn't executing
    static void ApplyKills(TaskState& task);
    static void Unwind(TaskState& task, const Coroutine* last);    // destroys coroutines, starting with the innermost
    static void EnqueueOrFinish(TaskState& task);                  // finishes the task if it has no coroutines left
    static void Finish(TaskState& task);                           // invalidates the handles and resumes the tasks waiting for this one

    static Running* _running;
};
