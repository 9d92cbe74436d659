/*
 * Registers pairs of benchmarks during static initialisation: engine work, and mostly a
 * hand-written loop to compare it with. The engine benchmarks for frames fill the World and hand
 * over to PlayFrames, which runs one untimed frame, times the following ones and resets the global
 * state. The bare loops keep their data in local variables and never touch the World. The counter
 * "atMost" holds the limit: a ratio for the paired benchmarks, milliseconds for the popup and the
 * process start.
 */
#include "engine/base/Content.h"
#include "engine/base/Random.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/layout/Layout.h"

#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

// Measures how long components, tasks and tweens take per frame, and how long it takes to create a popup and to start the program. For
// comparison, the "bare" benchmarks do the same work with minimal code. Tasks and bare components are updated in a random order, unrelated
// to their order in memory, as they would be after an hour of play.

namespace
{
static_assert(sizeof(Object) + 2 * sizeof(Component) <= 360,
              "an object with two components must take less than 400 bytes, including 40 for the allocator");

constexpr int Many = 10'000;
constexpr double FrameTime = 1 / 60.0;

std::filesystem::path ProgramFolder()
{
    return std::filesystem::canonical("/proc/self/exe").parent_path();
}

// Measures how long a frame takes with the objects that the caller has created. The limit is `atMost` times the result of the "bare"
// benchmark.
void PlayFrames(benchmark::State& state, double atMost)
{
    // This frame isn't timed, so work that is done only once, such as OnStart, stays out of the
    // result.
    World::Frame(FrameTime);
    for ([[maybe_unused]] auto _ : state)
        World::Frame(FrameTime);
    World::Reset();
    ResetOnRestartBase::ResetAll();
    state.counters["atMost"] = atMost;
}

// --- components ---

template <int Kind>
struct Stepper : Component
{
    int steps = 0;

    // Each Kind makes a separate class with its own override, so the virtual calls lead to four
    // different functions.
    void OnUpdate() override { steps += Kind; }
};

void Components(benchmark::State& state)
{
    // The classes take turns, which gives 2,500 components of each, and neighbours in creation
    // order differ in class.
    for (int index = 0; index < Many; ++index)
    {
        Object* object = World::Create("object");
        switch (index % 4)
        {
        case 0:
            object->AddComponent<Stepper<1>>();
            break;
        case 1:
            object->AddComponent<Stepper<2>>();
            break;
        case 2:
            object->AddComponent<Stepper<3>>();
            break;
        default:
            object->AddComponent<Stepper<4>>();
        }
    }
    PlayFrames(state, 2);
}

// The counterpart of a component: a virtual call and one addition, without any bookkeeping.
struct BareStep
{
    virtual ~BareStep() = default;
    virtual void Step() = 0;
    int steps = 0;
    char padding[sizeof(Component)];    // spaces the objects as far apart in memory as components are
};

template <int Kind>
struct BareStepper : BareStep
{
    void Step() override { steps += Kind; }
};

void BareComponents(benchmark::State& state)
{
    std::vector<std::unique_ptr<BareStep>> steps;
    for (int index = 0; index < Many / 4; ++index)
    {
        steps.push_back(std::make_unique<BareStepper<1>>());
        steps.push_back(std::make_unique<BareStepper<2>>());
        steps.push_back(std::make_unique<BareStepper<3>>());
        steps.push_back(std::make_unique<BareStepper<4>>());
    }
    // Only the pointers are shuffled. The steppers stay where they were allocated, so the loop
    // below jumps about in memory.
    std::ranges::shuffle(steps, Random::Engine());
    for ([[maybe_unused]] auto _ : state)
        for (const auto& step : steps)
            step->Step();
}

// --- tasks ---

struct Worker : Component
{
    int steps = 0;

    // The random wait makes the tasks join the per-frame work in an order unrelated to the order
    // in which they were started.
    Task EachFrame(double start)
    {
        co_await Seconds(start);
        while (true)
        {
            ++steps;
            co_await NextFrame();
        }
    }

    // Counts once at the start and then after each wait, so a task does almost nothing but wait.
    Task EachSecond(double length)
    {
        while (true)
        {
            ++steps;
            co_await Seconds(length);
        }
    }
};

void TasksEachFrame(benchmark::State& state)
{
    auto* worker = World::Create("worker")->AddComponent<Worker>();
    for (int index = 0; index < Many; ++index)
        Run(worker->EachFrame(Random::Value()));
    // One long frame of a second lets starting waits of up to a second end before the measurement
    // begins.
    World::Frame(1);
    PlayFrames(state, 3);
}

// The smallest coroutine type that can be resumed by hand. It doesn't own the coroutine: whoever
// takes the handle must destroy it.
struct BareTask
{
    struct promise_type
    {
        BareTask get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }

        // The body doesn't run until the first resume, so creating the tasks counts nothing.
        std::suspend_always initial_suspend() { return {}; }

        std::suspend_always final_suspend() noexcept { return {}; }

        void return_void() {}

        void unhandled_exception() {}

        char padding[sizeof(Coroutine)];    // spaces the coroutines as far apart in memory as tasks are
    };

    std::coroutine_handle<> handle;
};

// All tasks add to the same counter, which must outlive them.
BareTask CountFrames(int* steps)
{
    while (true)
    {
        ++*steps;
        co_await std::suspend_always();
    }
}

void BareTasksEachFrame(benchmark::State& state)
{
    int steps = 0;
    std::vector<std::coroutine_handle<>> tasks;
    for (int index = 0; index < Many; ++index)
        tasks.push_back(CountFrames(&steps).handle);
    std::ranges::shuffle(tasks, Random::Engine());
    for ([[maybe_unused]] auto _ : state)
        for (const std::coroutine_handle<> task : tasks)
            task.resume();
    // The loops in CountFrames never end, so each coroutine is still suspended here, as destroy()
    // requires, and nothing else would free it.
    for (const std::coroutine_handle<> task : tasks)
        task.destroy();
}

double AboutASecond(int index)
{
    return 0.9 + 0.2 * ((index * 7919) % Many) / Many;
}

void TasksEachSecond(benchmark::State& state)
{
    auto* worker = World::Create("worker")->AddComponent<Worker>();
    for (int index = 0; index < Many; ++index)
        Run(worker->EachSecond(AboutASecond(index)));
    PlayFrames(state, 3);
}

void BareTasksEachSecond(benchmark::State& state)
{
    using Alarm = std::pair<double, int>;
    std::vector<Alarm> alarms;
    for (int index = 0; index < Many; ++index)
        alarms.emplace_back(AboutASecond(index), index);
    // With std::greater, the heap has the earliest alarm at the front, so a frame in which nothing
    // is due costs one comparison.
    std::ranges::make_heap(alarms, std::greater());
    std::vector<int> steps(Many);
    double now = 0;
    for ([[maybe_unused]] auto _ : state)
        for (now += FrameTime; alarms.front().first <= now;)
        {
            // Moves the earliest alarm to the back, where its time can be changed without breaking
            // the order of the heap, until push_heap puts it back.
            std::ranges::pop_heap(alarms, std::greater());
            Alarm& alarm = alarms.back();
            ++steps[alarm.second];
            // Counts from the current frame, not from the time that was due. Index 2 is due at
            // 1.01676, rings in the frame at 1.0333 and is next due at about 2.0501. The new time
            // is at least 0.9 seconds ahead, so an alarm rings at most once per frame and the loop
            // ends.
            alarm.first = now + AboutASecond(alarm.second);
            std::ranges::push_heap(alarms, std::greater());
        }
}

// --- tweens ---

void Tweens(benchmark::State& state)
{
    // A length of a million seconds is 60 million frames, so the tweens keep running throughout
    // the measurement.
    for (int index = 0; index < Many; ++index)
        World::Create("object")->MoveTo({1, 2, 3}, 1e6).Ease(Easing::InOutQuad);
    // The limit is generous, because the bare loop speeds up more than the tweens when no other programs are running.
    PlayFrames(state, 4);
}

void BareTweens(benchmark::State& state)
{
    struct Change
    {
        Vector3 from{0}, to{1, 2, 3};
        float begin = 0, length = 1e6;
        int easing = 0;
        Vector3* place = nullptr;
    };

    struct Place
    {
        Vector3 position{0};
        char padding[sizeof(Object)];    // spaces the positions as far apart in memory as those of objects
    };

    // Has its full size from the start, because the changes point into it and growing would move
    // the positions.
    std::vector<Place> places(Many);
    std::vector<Change> changes(Many);
    for (int index = 0; index < Many; ++index)
        changes[index].place = &places[index].position;
    float now = 0;
    for ([[maybe_unused]] auto _ : state)
    {
        now += FrameTime;
        for (const Change& change : changes)
        {
            // Eases in and out by squares: a share of 0.25 becomes 0.125, and 0.75 becomes 0.875.
            float share = std::min((now - change.begin) / change.length, 1.0f);
            if (change.easing == 0)
                share = share < 0.5f ? 2 * share * share : 1 - 2 * (1 - share) * (1 - share);
            *change.place = change.from + (change.to - change.from) * share;
        }
        // Tells the compiler that memory may be read here, so that it doesn't drop or merge the
        // writes of successive frames.
        benchmark::ClobberMemory();
    }
}

// --- popups and startup ---

void Popup(benchmark::State& state)
{
    std::string rows;
    // Nine rows of three widgets, plus the outer widget, the button and the title, make 30.
    for (int row = 0; row < 9; ++row)
        rows += R"xml(<Box y="100" width="800" height="90"><Sprite name="img_heart" x="-300"/><Label text="Row" size="30"/></Box>)xml";
    Content::Provide("layouts/PopupBench.xml", R"xml(<Widget width="900" height="1200"><Button width="100" height="100"/>)xml" + rows +
                                                   R"xml(<Label text="Title"/></Widget>)xml");
    for ([[maybe_unused]] auto _ : state)
    {
        // The frame is part of the measurement because destroyed entities aren't freed at once.
        World::Destroy(Layout::Create("PopupBench"));
        World::Frame(FrameTime);
    }
    World::Reset();
    state.counters["atMost"] = 0.3;    // milliseconds
}

// The profile is in memory and the output is discarded, so neither disk nor terminal affects the timing.
void ProcessStart(benchmark::State& state)
{
    const std::string program = ProgramFolder() / "velume";
    // posix_spawn finds the end of the arguments by the null pointer. The first entry points into
    // `program`, which must therefore outlive the loop.
    const std::array<const char*, 4> arguments{program.c_str(), "--headless", "/dev/null", nullptr};
    setenv("TMPDIR", "/dev/shm", 1);
    posix_spawn_file_actions_t silence;
    posix_spawn_file_actions_init(&silence);
    // Applies only to the child process; the benchmark's own error output stays visible.
    posix_spawn_file_actions_addopen(&silence, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    for ([[maybe_unused]] auto _ : state)
    {
        pid_t process = 0;
        // Waiting for the child to exit makes the time cover its whole run, and keeps finished
        // processes from piling up.
        if (posix_spawn(&process, program.c_str(), &silence, nullptr, const_cast<char**>(arguments.data()), environ) == 0)
            waitpid(process, nullptr, 0);
    }
    posix_spawn_file_actions_destroy(&silence);
    unsetenv("TMPDIR");
    state.counters["atMost"] = 75;    // milliseconds
}

// The suffix "/bare" ties a comparison to its benchmark by name. Without `bare`, the benchmark
// stands alone.
void Add(const char* name, void (*work)(benchmark::State&), void (*bare)(benchmark::State&) = nullptr)
{
    benchmark::RegisterBenchmark(name, work);
    if (bare)
        benchmark::RegisterBenchmark((std::string(name) + "/bare").c_str(), bare);
}

// The initialiser calls the lambda for its side effect, which registers the benchmarks without a
// call from elsewhere.
const bool isRegistered = []
{
    Add("10,000 components of four types", Components, BareComponents);
    Add("10,000 tasks that resume every frame", TasksEachFrame, BareTasksEachFrame);
    Add("10,000 tasks that wait about a second", TasksEachSecond, BareTasksEachSecond);
    Add("10,000 running tweens", Tweens, BareTweens);
    Add("a popup of 30 widgets, made and destroyed", Popup);
    Add("process start to the first frame, headless", ProcessStart);
    return true;
}();
}
