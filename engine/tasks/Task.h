#pragma once

#include "engine/objects/Entity.h"

// A task is a coroutine that can run over several frames. Most of the game's features are tasks, so that their steps can be read in order:
//
//     Task Chest::CoOpen()
//     {
//         _lid->Play("Rolling");
//         co_await Seconds(1);
//         ShowCards();
//     }
//
//     Run(CoOpen());         starts a new task; Run returns when CoOpen reaches its first wait
//     co_await CoOpen();     runs CoOpen inline, as part of the current task, and waits until CoOpen has ended
//
// A coroutine belongs to the object or component whose method it is, and ends when that object or component is destroyed. It also ends when
// it throws an exception, which is logged. In both cases, a task that awaits the coroutine inline continues.

class Task;
struct TaskState;
struct TaskPromise;

// A label for tasks, made from a string or an object's address. All tasks with the same tag can be ended, paused or counted together. The
// empty tag stands for all tasks started without a tag.
class TaskTag
{
public:
    TaskTag() = default;

    // The id of a string is always odd. Addresses are even, so a string and an address never get the same id.
    TaskTag(std::string_view name) : _id(name.empty() ? 0 : std::hash<std::string_view>()(name) | 1) {}

    TaskTag(const char* name) : TaskTag(std::string_view(name)) {}

    TaskTag(const std::string& name) : TaskTag(std::string_view(name)) {}

    TaskTag(const void* owner) : _id(reinterpret_cast<size_t>(owner)) {}

    bool operator==(const TaskTag&) const = default;

private:
    size_t _id = 0;
};

// A reference to a task, for pausing or ending it. `co_await handle` waits until the task has ended, whether on its own or because of Kill.
// Once the task has ended, Kill, Pause and Resume do nothing. A default-constructed handle behaves as if its task had ended.
class TaskHandle
{
public:
    TaskHandle() = default;

    bool IsRunning() const;
    void Kill() const;    // a task that kills itself still runs until its next `co_await`
    void Pause() const;
    void Resume() const;

    bool operator==(const TaskHandle&) const = default;

    bool await_ready() const { return !IsRunning(); }

    void await_suspend(std::coroutine_handle<>) const;

    void await_resume() const {}

private:
    friend class Scheduler;

    TaskHandle(uint32_t index, uint32_t generation) : _index(index), _generation(generation) {}

    uint32_t _index = 0;         // index of the TaskState
    uint32_t _generation = 0;    // the TaskState's generation when the task started; 0 for no task
};

// Starts a task. The returned handle may be ignored.
TaskHandle Run(Task task, TaskTag tag = {});

// Starts a service: a task that continues even if its object is destroyed or Tasks::KillAll is called. Use it for anything that must
// finish, such as a save or a server request. Refs to a destroyed object are empty, but its memory is kept until its services have ended.
TaskHandle Outlive(Task task, TaskTag tag = {});

class Tasks
{
public:
    // Kill, Pause and Resume only affect tasks that are already running, not those started later with the same tag.
    static void Kill(TaskTag tag);
    static void Pause(TaskTag tag);
    static void Resume(TaskTag tag);
    static void KillAll();    // kills all tasks except services, see Outlive
    static int Count();
    static int Count(TaskTag tag);
};

// What a coroutine waits for.
enum class Wait : uint8_t
{
    Nothing,    // the coroutine can continue, or awaits another coroutine inline (see the top of this file)
    Frame,
    Condition,
    Seconds,
    RealSeconds,    // like Seconds, but ignoring the time scale
    EndOfFrame,
    Task    // the end of another task: `co_await handle`
};

// The state of one coroutine. A coroutine that is awaited inline belongs to the same task as the coroutine that awaits it.
struct Coroutine
{
    uint32_t queueNumber = 0;    // 1-based index in the scheduler's FrameQueue; 0 if not queued
    Wait wait = Wait::Nothing;
    bool isDone = false;
    bool isDoomed = false;                // its owner was destroyed, so the coroutine ends at its next `co_await`; services continue
    Coroutine* parent = nullptr;          // the coroutine that awaits this one inline; `nullptr` for the outermost one
    TaskState* task = nullptr;            // the task that it belongs to; `nullptr` until the coroutine starts
    Entity* owner = nullptr;              // the object or component whose method this is; `nullptr` for other functions
    Coroutine* nextOfOwner = nullptr;     // next in the linked list of the owner's coroutines
    Coroutine** linkOfOwner = nullptr;    // address of the list's pointer to this coroutine; `nullptr` if it isn't in the list

    std::coroutine_handle<TaskPromise> Handle();
    void Join(Entity* entity);    // makes `entity` the owner
    void Leave();
    void Begin(TaskState& running);    // makes the coroutine part of the task `running`

    // Allocate and free coroutine memory, which is pooled.
    static void* Allocate(size_t size);
    static void Free(void* memory, size_t size);
};

// A coroutine that hasn't started yet. Pass it to Run or Outlive, or await it; otherwise it never runs.
class [[nodiscard]] Task
{
public:
    using promise_type = TaskPromise;

    Task(Task&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}

    ~Task();

    // The awaitable for `co_await task`. The awaited coroutine becomes the innermost one of the current task.
    struct Inline
    {
        Coroutine* coroutine;

        bool await_ready() const { return false; }

        void await_suspend(std::coroutine_handle<>) const;

        void await_resume() const {}
    };

    Inline operator co_await() && { return {std::exchange(_coroutine, nullptr)}; }

private:
    friend class Scheduler;
    friend struct TaskPromise;

    explicit Task(Coroutine* coroutine) : _coroutine(coroutine) {}

    Coroutine* _coroutine;
};

struct TaskPromise : Coroutine
{
    TaskPromise() = default;

    // Receives the coroutine's arguments. For a method, the first one is the object itself. If it is an Entity, it becomes the coroutine's
    // owner.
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

inline std::coroutine_handle<TaskPromise> Coroutine::Handle()
{
    return std::coroutine_handle<TaskPromise>::from_promise(static_cast<TaskPromise&>(*this));
}

inline Task::~Task()
{
    if (_coroutine)
        _coroutine->Handle().destroy();
}

// The classes whose methods may be tasks. Lambdas must not be tasks, because a lambda and its captures may be destroyed before the task
// ends. C++ can't test whether a type is a lambda. But here, a lambda's type is always const or, if it is a mutable lambda, still
// incomplete. Both kinds of types are therefore excluded, except for const Entities.
template <class T>
concept OwnerOfTasks = requires { sizeof(T); } && std::is_class_v<T> && (!std::is_const_v<T> || std::is_base_of_v<Entity, T>);

// Rejects tasks with reference parameters, because the caller's variables may be gone when the task resumes. If the task is a method,
// `First` is a reference to its object, which is allowed. A static or free function whose first parameter is a non-const reference to an
// object looks like a method, so it isn't rejected.
template <class First, class... Rest>
struct std::coroutine_traits<Task, First, Rest...>
{
    static_assert(!std::is_reference_v<First> || OwnerOfTasks<std::remove_reference_t<First>>,
                  "a task must take its parameters by value, and it can't be a lambda, which may be destroyed before the task ends");
    static_assert((!std::is_reference_v<Rest> && ...), "a task must take its parameters by value");
    using promise_type = TaskPromise;
};

// The awaitable that NextFrame returns.
struct FrameWait
{
    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<TaskPromise> task) const { task.promise().wait = Wait::Frame; }

    void await_resume() const {}
};

// The awaitable that Seconds, RealSeconds and EndOfFrame return.
struct TaskWait
{
    Wait kind;
    double seconds = 0;    // unused for EndOfFrame

    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<>) const;

    void await_resume() const {}
};

inline FrameWait NextFrame()
{
    return {};
}

// Waits for this many seconds of game time, but for at least one frame.
inline TaskWait Seconds(double seconds)
{
    return {Wait::Seconds, seconds};
}

// Like Seconds, but ignores the time scale.
inline TaskWait RealSeconds(double seconds)
{
    return {Wait::RealSeconds, seconds};
}

// Waits until this frame has been drawn.
inline TaskWait EndOfFrame()
{
    return {Wait::EndOfFrame};
}

// Makes the current task wait until test(condition) returns true. Used by the `await_suspend` of awaitables such as Until.
void WaitForCondition(bool (*test)(const void*), const void* condition);

// Waits until a condition holds. The condition is tested immediately, then every frame. If it already holds, the task doesn't wait at all.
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
