/*
 * Checks how tasks start, wait, pause and end, by running coroutines in a test world and comparing
 * the text that they leave behind. Coroutines append short marks to the shared string `trace`, so
 * it shows which steps ran and in what order. A test starts coroutines, moves time forward with
 * Advance and then compares the trace. Since a task runs to its first wait inside Run, some marks
 * exist before the first Advance. The last test checks Reply in the same way.
 */
#include "engine/objects/WorldTest.h"
#include "engine/tasks/Reply.h"

namespace
{
// The tests share this string, so the fixture's constructor empties it; GoogleTest creates a new
// fixture for each test.
std::string trace;    // what the tasks have done so far

struct Actor : Component
{
    Ref<Actor> other;
    Ref<Object> emptyRef;
    TaskHandle handle;

    // Adds "name<" to the trace when the task starts, and "name>" when it ends.
    Task TraceWait(std::string name, double seconds)
    {
        trace += name + "<";
        co_await Seconds(seconds);
        trace += name + ">";
    }

    Task TraceOwner()
    {
        co_await Seconds(1);
        trace += Owner()->name;
    }

    Task TraceAfter(TaskHandle first)
    {
        co_await first;
        trace += "after";
    }

    Task AwaitOther()
    {
        // The awaited coroutine belongs to `other`, so destroying `other` ends only the inner
        // coroutine and "on" is still added.
        co_await other->TraceWait("other", 5);
        trace += "on";
    }

    Task DestroyMyself()
    {
        DestroyMe();
        trace += IsDestroyed() ? "gone," : "here,";
        co_await NextFrame();
        trace += "never";
    }

    Task KillMyself()
    {
        handle.Kill();
        Tasks::Kill("mine");
        trace += "still,";
        // The kill takes effect at this `co_await`, before the body of TraceWait starts, so not
        // even "never<" gets into the trace.
        co_await TraceWait("never", 0);
        trace += "never";
    }

    Task UseEmptyRef()
    {
        co_await NextFrame();
        emptyRef->SetActive(true);
        trace += "never";
    }

    Task DestroyWhileWaiting()
    {
        // Long enough to be allocated on the heap, so that the sanitizer notices a leak or a use after free.
        const std::string local = "a text that doesn't fit into the string object itself";
        co_await Until(
            [this, local]
            {
                if (Clock::Time() > 0.05)
                    DestroyMe();
                // Reads `local` only after DestroyMe, so the coroutine's memory, which holds the
                // lambda and its copy of the text, must last until the test returns. The text
                // isn't empty, so the result is always false and only the destruction can end this
                // wait.
                return IsDestroyed() && local.empty();
            });
        trace += "never";
    }

    Task PauseMyself()
    {
        // Lets Run return first, so that the test can store the handle that the next line uses.
        co_await NextFrame();
        handle.Pause();
        // The task is already paused when this wait begins, so the 0.1 seconds count only from
        // Resume on.
        co_await Seconds(0.1);
        trace += "woken";
    }

    Task CountDown(int depth)
    {
        if (depth > 0)
            co_await CountDown(depth - 1);
    }
};

class TaskTest : public WorldTest
{
protected:
    TaskTest() { trace.clear(); }

    static Actor* MakeActor() { return World::Create("actor")->AddComponent<Actor>(); }
};
}

TEST_F(TaskTest, ATaskStartsInsideRunAndContinuesWhenItsWaitIsOver)
{
    Actor* actor = MakeActor();
    // The `::` is needed because testing::Test has a member named Run, which would hide the global
    // function here.
    const TaskHandle handle = ::Run(actor->TraceWait("a", 1));
    EXPECT_EQ(trace, "a<");
    Advance(0.9);
    EXPECT_TRUE(handle.IsRunning());
    Advance(0.2);
    EXPECT_EQ(trace, "a<a>");
    EXPECT_FALSE(handle.IsRunning());

    trace.clear();
    ::Run(actor->TraceWait("b", 0));    // even a wait of 0 seconds lasts a frame
    EXPECT_EQ(trace, "b<");
    Advance(1 / 60.0);
    EXPECT_EQ(trace, "b<b>");
}

TEST_F(TaskTest, AwaitingAHandleEndsWhenThatTaskEndsOrIsKilled)
{
    for (const bool isKilled : {false, true})
    {
        trace.clear();
        const TaskHandle first = ::Run(MakeActor()->TraceWait("a", 1), "first");
        ::Run(MakeActor()->TraceAfter(first));
        if (isKilled)
            Tasks::Kill("first");
        // After a kill, one frame is enough to resume the waiting task. Otherwise the first task
        // must get past its wait of 1 second.
        Advance(isKilled ? 1 / 60.0 : 1.1);
        EXPECT_EQ(trace, isKilled ? "a<after" : "a<a>after");
    }
}

TEST_F(TaskTest, ACoroutineEndsWithTheObjectWhoseMethodItIs)
{
    Actor* actor = MakeActor();
    actor->other = MakeActor();
    ::Run(actor->AwaitOther());
    actor->other->DestroyMe();
    Advance(0.1);
    EXPECT_EQ(trace, "other<on");

    trace.clear();
    actor->other = MakeActor();
    ::Run(actor->AwaitOther());
    actor->DestroyMe();
    Advance(6);
    EXPECT_EQ(trace, "other<");    // the other coroutine is awaited inline, so it ends with the one that awaits it
}

TEST_F(TaskTest, TasksOfInactiveObjectsContinue)
{
    Actor* actor = MakeActor();
    ::Run(actor->TraceWait("a", 1));
    actor->Owner()->SetActive(false);
    Advance(1.1);
    EXPECT_EQ(trace, "a<a>");
}

TEST_F(TaskTest, RepeatCallsUntilItsObjectIsDestroyed)
{
    Actor* actor = MakeActor();
    actor->Repeat(1, [] { trace += "tick,"; });
    // Ticks come after 1 and 2 seconds. The ticks due at 3 and 4 seconds would fall into the
    // second Advance, but the object is gone by then.
    Advance(2.1);
    actor->DestroyMe();
    Advance(2);
    EXPECT_EQ(trace, "tick,tick,");
}

TEST_F(TaskTest, AServiceContinuesWhenItsObjectIsDestroyed)
{
    Actor* actor = MakeActor();
    const Ref<Actor> ref(actor);
    Outlive(actor->TraceWait("save", 1));
    actor->DestroyMe();
    Tasks::KillAll();    // services continue, see Outlive
    EXPECT_FALSE(ref);
    Advance(1.1);
    EXPECT_EQ(trace, "save<save>");

    trace.clear();
    actor = MakeActor();
    Object* owner = actor->Owner();
    Outlive(actor->TraceOwner());
    // Destroys the component and then its object while the service still waits. TraceOwner later
    // reads the name through both, so the memory of both must be kept until it ends.
    World::Destroy(actor);
    World::Destroy(owner);
    Advance(1.1);
    EXPECT_EQ(trace, "actor");
}

TEST_F(TaskTest, ATaskThatEndsItselfRunsToItsNextWait)
{
    ::Run(MakeActor()->DestroyMyself());
    Actor* actor = MakeActor();
    actor->handle = ::Run(actor->KillMyself(), "mine");
    Advance(0.1);
    EXPECT_EQ(trace, "gone,still,");
    EXPECT_EQ(Tasks::Count(), 0);
}

TEST_F(TaskTest, KillingATagKeepsLaterTasksWithThatTag)
{
    ::Run(MakeActor()->TraceWait("a", 1), "tag");
    Tasks::Kill("tag");
    ::Run(MakeActor()->TraceWait("b", 1), "tag");
    Advance(1.1);
    EXPECT_EQ(trace, "a<b<b>");
}

TEST_F(TaskTest, PauseKeepsTheRemainingWaitingTime)
{
    const TaskHandle handle = ::Run(MakeActor()->TraceWait("a", 1));
    Advance(0.5);
    handle.Pause();
    Advance(3);
    handle.Resume();
    // Half of the second was left when the task was paused, and the 3 paused seconds don't count.
    // This leaves 0.1 seconds, which the next Advance exceeds.
    Advance(0.4);
    EXPECT_EQ(trace, "a<");
    Advance(0.2);
    EXPECT_EQ(trace, "a<a>");
}

TEST_F(TaskTest, ATaskMayPauseItselfOrDestroyItsObjectInACondition)
{
    Actor* actor = MakeActor();
    ::Run(actor->TraceAfter(::Run(actor->DestroyWhileWaiting())));
    actor->other = MakeActor();
    // This waiting task belongs to another object, so it survives and adds "after". The one above
    // belongs to the destroyed actor and ends with it, so the word appears only once.
    const TaskHandle watcher = ::Run(actor->other->TraceAfter(::Run(actor->DestroyWhileWaiting())));
    Advance(0.2);
    EXPECT_EQ(trace, "after");
    EXPECT_FALSE(watcher.IsRunning());

    trace.clear();
    actor = MakeActor();
    actor->handle = ::Run(actor->PauseMyself());
    Advance(1);
    EXPECT_EQ(trace, "");
    actor->handle.Resume();
    Advance(0.12);
    EXPECT_EQ(trace, "woken");
}

TEST_F(TaskTest, UsingAnEmptyRefEndsOnlyTheTask)
{
    const TaskHandle handle = ::Run(MakeActor()->UseEmptyRef());
    ::Run(MakeActor()->TraceAfter(handle));
    Advance(0.1);
    EXPECT_EQ(trace, "after");
    EXPECT_EQ(complaints.size(), 1u);
}

TEST_F(TaskTest, LongChainsOfInlineTasksDoNotOverflowTheStack)
{
    // No level ever waits for a frame, so the whole chain starts and ends inside Run. Resuming
    // each inner coroutine from within the outer one's call would nest 100,000 calls.
    const TaskHandle handle = ::Run(MakeActor()->CountDown(100'000));
    EXPECT_FALSE(handle.IsRunning());
}

namespace
{
struct Asker : Component
{
    Task TraceAnswer(Reply<std::string> reply)
    {
        const std::string answer = co_await reply;
        trace += answer + ",";
    }
};
}

TEST_F(TaskTest, OnlyTheFirstAnswerCountsAndNoAnswerGivesTheDefault)
{
    const auto ask = [](Object* asker, double seconds)
    {
        Reply<std::string> reply("nothing", seconds);
        // Taken before the reply is moved into the task, because the test answers through this
        // callback later.
        auto answer = reply.Callback();
        ::Run(asker->AddComponent<Asker>()->TraceAnswer(std::move(reply)));
        return answer;
    };
    Object* asker = World::Create("asker");

    auto answer = ask(asker, 1);
    answer("first");
    answer("second");
    Advance(0.1);
    EXPECT_EQ(trace, "first,");

    answer = ask(asker, 1);
    Advance(1.1);
    answer("late");
    Advance(0.1);
    EXPECT_EQ(trace, "first,nothing,");

    answer = ask(asker, 1000);
    answer = {};    // destroys the only callback that could answer
    Advance(0.1);
    EXPECT_EQ(trace, "first,nothing,nothing,");

    answer = ask(asker, 1000);
    World::Destroy(asker);
    Advance(0.1);
    answer("to nobody");
    Advance(0.1);
    EXPECT_EQ(trace, "first,nothing,nothing,");
    EXPECT_EQ(Tasks::Count(), 0);
}
