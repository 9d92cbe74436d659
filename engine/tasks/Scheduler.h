#pragma once

#include "engine/tasks/Task.h"

// Everything that one started task needs besides its coroutines.
struct Routine
{
    using Waiter = std::pair<Routine*, uint32_t>;

    TaskFrame* innermost = nullptr;    // the coroutine to resume; none once the task has ended
    bool (*test)(const void*) = nullptr;
    const void* condition = nullptr;
    double time = 0;    // when to go on; what is left while paused
    TaskTag tag;
    std::vector<Waiter> waiters;    // who waits for its end, with their tickets
    uint32_t ticket = 0;            // the place in a queue that may resume it; others are out of date
    uint32_t index = 0;
    uint32_t life = 1;    // changes when the task ends, so that old handles know
    bool isPaused = false;
    bool isKilled = false;
    bool hasDoomed = false;
    bool outlives = false;
};

// Resumes the tasks, each frame in the order in which they began to wait. Use the names of Task.h; this is the machine below them.
class Scheduler
{
public:
    static TaskHandle Start(Task task, TaskTag tag, bool outlives);

    static void RunFrame();
    static void RunEndOfFrame();
    static void Reset();    // ends every task, services too

    static void EndTasksOf(Entity& owner);

    static Routine* Find(TaskHandle handle);
    static Routine& Current();
    static void Kill(Routine& routine);
    static void Pause(Routine& routine);
    static void Resume(Routine& routine);
    static void WaitFor(Routine& waiter, Routine& awaited);
    static std::vector<TaskHandle> Select(const std::function<bool(const Routine&)>& isWanted);

private:
    struct Running;

    static void Step(Running& running, TaskFrame* frame);
    static void Test(Running& running, TaskFrame* frame);
    [[gnu::noinline]] static void Settle(Routine& routine);
    static void Obey(Routine& routine);
    static void File(Routine& routine);
    static void Conclude(Routine& routine);
    static void End(Routine& routine, const TaskFrame* last);
    static void Unwind(Routine& routine, const TaskFrame* last);
    static void Finish(Routine& routine);
    static void RunReady(Running& running);

    static Running* _running;
};
