#include "engine/objects/WorldTest.h"
#include "engine/tasks/Reply.h"

namespace
{
std::string story;

struct Actor : Component
{
    Ref<Actor> other;
    Ref<Object> prop;
    TaskHandle handle;

    Task Tell(std::string word, double seconds)
    {
        story += word + "<";
        co_await Seconds(seconds);
        story += word + ">";
    }

    Task TellAfter(TaskHandle first)
    {
        co_await first;
        story += "after";
    }

    Task LetOtherTell()
    {
        co_await other->Tell("other", 5);
        story += "on";
    }

    Task DestroyMyself()
    {
        DestroyMe();
        story += IsDestroyed() ? "gone," : "here,";
        co_await NextFrame();
        story += "never";
    }

    Task KillMyself()
    {
        handle.Kill();
        Tasks::Kill("mine");
        story += "still,";
        co_await Tell("never", 0);
        story += "never";
    }

    Task UseProp()
    {
        co_await NextFrame();
        prop->SetActive(true);
        story += "never";
    }

    Task DestroyWhileWaiting()
    {
        const std::string local = "a text too long for the place that texts have in themselves";
        co_await Until(
            [this, local]
            {
                if (Clock::Time() > 0.05)
                    DestroyMe();
                return IsDestroyed() && local.empty();
            });
        story += "never";
    }

    Task PauseMyself()
    {
        co_await NextFrame();
        handle.Pause();
        co_await Seconds(0.1);
        story += "woken";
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
    TaskTest() { story.clear(); }

    static Actor* MakeActor() { return World::Create("actor")->AddComponent<Actor>(); }
};
}

TEST_F(TaskTest, StartsInsideTheCallAndGoesOnInTime)
{
    Actor* actor = MakeActor();
    const TaskHandle handle = ::Run(actor->Tell("a", 1));
    EXPECT_EQ(story, "a<");
    Advance(0.9);
    EXPECT_TRUE(handle.IsRunning());
    Advance(0.2);
    EXPECT_EQ(story, "a<a>");
    EXPECT_FALSE(handle.IsRunning());

    story.clear();
    ::Run(actor->Tell("b", 0));    // a wait of nothing still lasts a frame
    EXPECT_EQ(story, "b<");
    Advance(1 / 60.0);
    EXPECT_EQ(story, "b<b>");
}

TEST_F(TaskTest, WaiterGoesOnWhenTheOtherEndsOrIsKilled)
{
    for (const bool isKilled : {false, true})
    {
        story.clear();
        const TaskHandle first = ::Run(MakeActor()->Tell("a", 1), "first");
        ::Run(MakeActor()->TellAfter(first));
        if (isKilled)
            Tasks::Kill("first");
        Advance(isKilled ? 1 / 60.0 : 1.1);
        EXPECT_EQ(story, isKilled ? "a<after" : "a<a>after");
    }
}

TEST_F(TaskTest, BelongsToTheObjectWhoseMethodItIs)
{
    Actor* actor = MakeActor();
    actor->other = MakeActor();
    ::Run(actor->LetOtherTell());
    actor->other->DestroyMe();
    Advance(0.1);
    EXPECT_EQ(story, "other<on");

    story.clear();
    actor->other = MakeActor();
    ::Run(actor->LetOtherTell());
    actor->DestroyMe();
    Advance(6);
    EXPECT_EQ(story, "other<");    // awaited inline, it dies with its parent
}

TEST_F(TaskTest, SwitchedOffObjectsKeepTheirTasks)
{
    Actor* actor = MakeActor();
    ::Run(actor->Tell("a", 1));
    actor->Owner()->SetActive(false);
    Advance(1.1);
    EXPECT_EQ(story, "a<a>");
}

TEST_F(TaskTest, RepeatsAsLongAsItsObjectLives)
{
    Actor* actor = MakeActor();
    actor->Repeat(1, [] { story += "tick,"; });
    Advance(2.1);
    actor->DestroyMe();
    Advance(2);
    EXPECT_EQ(story, "tick,tick,");
}

TEST_F(TaskTest, OutlivesItsObjectWhenToldSo)
{
    Actor* actor = MakeActor();
    const Ref<Actor> ref(actor);
    Outlive(actor->Tell("save", 1));
    actor->DestroyMe();
    Tasks::KillAll();    // spares services
    EXPECT_FALSE(ref);
    Advance(1.1);
    EXPECT_EQ(story, "save<save>");
}

TEST_F(TaskTest, EndsItselfAtItsNextWait)
{
    ::Run(MakeActor()->DestroyMyself());
    Actor* actor = MakeActor();
    actor->handle = ::Run(actor->KillMyself(), "mine");
    Advance(0.1);
    EXPECT_EQ(story, "gone,still,");
    EXPECT_EQ(Tasks::Count(), 0);
}

TEST_F(TaskTest, KillsByTagOnlyWhatExists)
{
    ::Run(MakeActor()->Tell("a", 1), "tag");
    Tasks::Kill("tag");
    ::Run(MakeActor()->Tell("b", 1), "tag");
    Advance(1.1);
    EXPECT_EQ(story, "a<b<b>");
}

TEST_F(TaskTest, PauseKeepsWhatIsLeftOfAWait)
{
    const TaskHandle handle = ::Run(MakeActor()->Tell("a", 1));
    Advance(0.5);
    handle.Pause();
    Advance(3);
    handle.Resume();
    Advance(0.4);
    EXPECT_EQ(story, "a<");
    Advance(0.2);
    EXPECT_EQ(story, "a<a>");
}

TEST_F(TaskTest, MayPauseItselfAndMayEndInItsOwnCondition)
{
    Actor* actor = MakeActor();
    ::Run(actor->TellAfter(::Run(actor->DestroyWhileWaiting())));
    actor->other = MakeActor();
    const TaskHandle watcher = ::Run(actor->other->TellAfter(::Run(actor->DestroyWhileWaiting())));
    Advance(0.2);
    EXPECT_EQ(story, "after");
    EXPECT_FALSE(watcher.IsRunning());

    story.clear();
    actor = MakeActor();
    actor->handle = ::Run(actor->PauseMyself());
    Advance(1);
    EXPECT_EQ(story, "");
    actor->handle.Resume();
    Advance(0.12);
    EXPECT_EQ(story, "woken");
}

TEST_F(TaskTest, AnEmptyRefEndsTheTaskNotTheGame)
{
    const TaskHandle handle = ::Run(MakeActor()->UseProp());
    ::Run(MakeActor()->TellAfter(handle));
    Advance(0.1);
    EXPECT_EQ(story, "after");
    EXPECT_EQ(complaints.size(), 1u);
}

TEST_F(TaskTest, LongChainsNeedNoStack)
{
    const TaskHandle handle = ::Run(MakeActor()->CountDown(100'000));
    EXPECT_FALSE(handle.IsRunning());
}

namespace
{
struct Asker : Component
{
    Task Hear(Reply<std::string> reply)
    {
        const std::string heard = co_await reply;
        story += heard + ",";
    }
};
}

TEST_F(TaskTest, HearsAnAnswerWhicheverSideGoesFirst)
{
    const auto ask = [](Object* asker, double seconds)
    {
        Reply<std::string> reply("nothing", seconds);
        auto answer = reply.Callback();
        ::Run(asker->AddComponent<Asker>()->Hear(std::move(reply)));
        return answer;
    };
    Object* asker = World::Create("asker");

    auto answer = ask(asker, 1);
    answer("first");
    answer("second");
    Advance(0.1);
    EXPECT_EQ(story, "first,");

    answer = ask(asker, 1);
    Advance(1.1);
    answer("late");
    Advance(0.1);
    EXPECT_EQ(story, "first,nothing,");

    answer = ask(asker, 1000);
    answer = {};    // nobody is left who could answer
    Advance(0.1);
    EXPECT_EQ(story, "first,nothing,nothing,");

    answer = ask(asker, 1000);
    World::Destroy(asker);
    Advance(0.1);
    answer("to nobody");
    Advance(0.1);
    EXPECT_EQ(story, "first,nothing,nothing,");
    EXPECT_EQ(Tasks::Count(), 0);
}
