#pragma once

#include "engine/objects/Entity.h"

// The game is told in tasks: coroutines that read like the story of a feature.
//
//     Task Chest::CoOpen()
//     {
//         _lid->Play("Rolling");
//         co_await Seconds(1);
//         ShowCards();
//     }
//
//     Run(CoOpen());         on its own, its first step inside this call
//     co_await CoOpen();     as a part of another task, with which it dies
//
// A task belongs to the object whose method it is and ends when that object is destroyed.

class Task;
struct Routine;
struct TaskPromise;

// Names tasks, so that all of a name can be ended together: by a text, or by an object's address.
class TaskTag
{
public:
    TaskTag() = default;

    TaskTag(std::string_view name) : _id(name.empty() ? 0 : std::hash<std::string_view>()(name) | 1) {}

    TaskTag(const char* name) : TaskTag(std::string_view(name)) {}

    TaskTag(const std::string& name) : TaskTag(std::string_view(name)) {}

    TaskTag(const void* owner) : _id(reinterpret_cast<size_t>(owner)) {}

    bool operator==(const TaskTag&) const = default;

private:
    size_t _id = 0;
};

// A running task, to ask and to end it. `co_await handle` waits until it has ended or was killed.
class TaskHandle
{
public:
    TaskHandle() = default;

    bool IsRunning() const;
    void Kill() const;    // one that kills itself goes on to its next wait
    void Pause() const;
    void Resume() const;

    bool operator==(const TaskHandle&) const = default;

    bool await_ready() const { return !IsRunning(); }

    void await_suspend(std::coroutine_handle<>) const;

    void await_resume() const {}

private:
    friend class Scheduler;

    TaskHandle(uint32_t index, uint32_t life) : _index(index), _life(life) {}

    uint32_t _index = 0;
    uint32_t _life = 0;
};

TaskHandle Run(Task task, TaskTag tag = {});

// For what must see its end all the same: a save, a request, the rest of a claim. Its object reads as gone once destroyed, but its
// memory stays until the task is done. These are services: ending "all tasks" spares them.
TaskHandle Outlive(Task task, TaskTag tag = {});

class Tasks
{
public:
    // These act on the tasks that exist now.
    static void Kill(TaskTag tag);
    static void Pause(TaskTag tag);
    static void Resume(TaskTag tag);
    static void KillAll();    // but for services
    static int Count();
    static int Count(TaskTag tag);
};

// What a task can wait for.
enum class Wait : uint8_t
{
    Nothing,
    Frame,
    Condition,
    Seconds,
    RealSeconds,
    EndOfFrame,
    Task
};

// One coroutine of a task; a task that awaits another one inline is a chain of them.
struct TaskFrame
{
    uint32_t place = 0;    // among those who wait for a frame; 0 is none
    Wait wait = Wait::Nothing;
    bool isDone = false;
    bool isDoomed = false;          // its owner was destroyed while it ran
    TaskFrame* parent = nullptr;    // the one that awaits this
    Routine* routine = nullptr;
    Entity* owner = nullptr;
    TaskFrame* nextOfOwner = nullptr;
    TaskFrame** linkOfOwner = nullptr;

    std::coroutine_handle<TaskPromise> Handle();
    void Join(Entity* entity);
    void Leave();
    void Begin(Routine& running);

    static void* Allocate(size_t size);
    static void Free(void* memory, size_t size);
};

class [[nodiscard]] Task
{
public:
    using promise_type = TaskPromise;

    Task(Task&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}

    ~Task();

    // A task awaited inline becomes the innermost step of the waiting one.
    struct Inline
    {
        TaskFrame* frame;

        bool await_ready() const { return false; }

        void await_suspend(std::coroutine_handle<>) const;

        void await_resume() const {}
    };

    Inline operator co_await() && { return {std::exchange(_frame, nullptr)}; }

private:
    friend class Scheduler;
    friend struct TaskPromise;

    explicit Task(TaskFrame* frame) : _frame(frame) {}

    TaskFrame* _frame;
};

struct TaskPromise : TaskFrame
{
    TaskPromise() = default;

    template <class Self, class... Arguments>
    TaskPromise(Self& self, Arguments&...) : TaskPromise()
    {
        if constexpr (std::is_base_of_v<Entity, Self>)
            Join(const_cast<std::remove_const_t<Self>*>(&self));
    }

    ~TaskPromise() { Leave(); }

    Task get_return_object() { return Task(this); }

    std::suspend_always initial_suspend() const { return {}; }

    std::suspend_always final_suspend() noexcept
    {
        isDone = true;
        return {};
    }

    void return_void() const {}

    void unhandled_exception() const;

    static void* operator new(size_t size) { return Allocate(size); }

    static void operator delete(void* memory, size_t size) { Free(memory, size); }
};

inline std::coroutine_handle<TaskPromise> TaskFrame::Handle()
{
    return std::coroutine_handle<TaskPromise>::from_promise(static_cast<TaskPromise&>(*this));
}

inline Task::~Task()
{
    if (_frame)
        _frame->Handle().destroy();
}

// A task outlives the call that made it, so what it is given must be its own. (A lambda's class isn't complete yet when this looks at it.)
template <class T>
concept OwnerOfTasks = requires { sizeof(T); } && std::is_class_v<T> && (!std::is_const_v<T> || std::is_base_of_v<Entity, T>);

template <class First, class... Rest>
struct std::coroutine_traits<Task, First, Rest...>
{
    static_assert(!std::is_reference_v<First> || OwnerOfTasks<std::remove_reference_t<First>>,
                  "a task takes its parameters by value, and a lambda may be gone before its task has ended");
    static_assert((!std::is_reference_v<Rest> && ...), "a task takes its parameters by value");
    using promise_type = TaskPromise;
};

struct FrameWait
{
    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<TaskPromise> task) const { task.promise().wait = Wait::Frame; }

    void await_resume() const {}
};

struct TaskWait
{
    Wait kind;
    double seconds = 0;

    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<>) const;

    void await_resume() const {}
};

inline FrameWait NextFrame()
{
    return {};
}

// At least one frame, also for 0.
inline TaskWait Seconds(double seconds)
{
    return {Wait::Seconds, seconds};
}

// The same, whatever the time scale is.
inline TaskWait RealSeconds(double seconds)
{
    return {Wait::RealSeconds, seconds};
}

// After this frame has been drawn.
inline TaskWait EndOfFrame()
{
    return {Wait::EndOfFrame};
}

void WaitForCondition(bool (*test)(const void*), const void* condition);

// Goes on once the condition holds: it is tested at once, then each frame.
template <std::predicate Condition>
struct Until
{
    Condition condition;

    explicit Until(Condition condition) : condition(std::move(condition)) {}

    bool await_ready() const { return condition(); }

    void await_suspend(std::coroutine_handle<>) const
    {
        WaitForCondition([](const void* self) -> bool { return static_cast<const Until*>(self)->condition(); }, this);
    }

    void await_resume() const {}
};
