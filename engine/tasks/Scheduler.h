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

    // What ends tasks, from outside. One that is just running goes on to its next wait.
    static void Kill(Routine& routine);       // all of one
    static void EndTasksOf(Entity& owner);    // of each the coroutines of a destroyed object; whoever awaits them inline goes on
    static void Reset();                      // every task, services too

    static Routine* Find(TaskHandle handle);
    static Routine& Current();
    static void Pause(Routine& routine);
    static void Resume(Routine& routine);
    static void WaitFor(Routine& waiter, Routine& awaited);
    static std::vector<TaskHandle> Select(const std::function<bool(const Routine&)>& isWanted);

private:
    struct Running;

    static void Step(Running& running, TaskFrame* frame);
    static void Test(Running& running, TaskFrame* frame);
    [[gnu::noinline]] static void Settle(Routine& routine);
    static void File(Routine& routine);
    static void RunReady(Running& running);

    // How they do it, from the order to the last step
    static void End(Routine& routine, const TaskFrame* last);       // at once, as the task is waiting: Unwind, Obey, Conclude
    static void Obey(Routine& routine);                             // after a step, what was asked for during it
    static void Unwind(Routine& routine, const TaskFrame* last);    // destroys coroutines, the innermost first, up to this one or all
    static void Conclude(Routine& routine);                         // files what is left of the task to its next wait, else finishes it
    static void Finish(Routine& routine);                           // nothing is left: its handles run out, and who waits for it goes on

    static Running* _running;
};
