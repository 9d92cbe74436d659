/*
 * Checks when components hear about a pause, how tasks wait through one, and which components
 * return to their earlier state. The tests build objects in a WorldTest world, switch the pause
 * with PauseAll() and, where time matters, move it with Advance(). They then read the text that
 * Recorder or Worker gathered, a frame count, or the state of the paused component itself.
 */
#include "game/core/MyPauseObjects.h"

#include "engine/objects/WorldTest.h"
#include "engine/render/Particles.h"

namespace
{
struct Recorder : MyPauseObject
{
    // One word per call, so that a repeated or missing call shows up in the comparison.
    std::string changes;

    void OnChangePause(bool pause) override { changes += pause ? "stop " : "go "; }
};

struct Worker : Component
{
    std::string log;

    Task Work()
    {
        log += "begins,";
        co_await MyPauseObject::WaitForSeconds(2);
        log += "ends";
    }

    Task CountFrames()
    {
        // Has no end of its own; while its tag is paused, frames stays the same.
        while (true)
        {
            co_await NextFrame();
            ++frames;
        }
    }

    int frames = 0;
};

using MyPauseObjectTest = WorldTest;
}

TEST_F(MyPauseObjectTest, OnChangePauseIsCalledOnlyForChanges)
{
    auto* recorder = World::Create("recorder")->AddComponent<Recorder>();
    MyPauseObject::PauseAll(true);
    MyPauseObject::PauseAll(true);
    EXPECT_EQ(recorder->changes, "stop ");

    // A component that is added during a pause is told to stop at once.
    auto* late = World::Create("late")->AddComponent<Recorder>();
    EXPECT_EQ(late->changes, "stop ");
    // While disabled, it misses the end of the pause; enabling it delivers the change.
    late->SetEnabled(false);
    MyPauseObject::PauseAll(false);
    EXPECT_EQ(late->changes, "stop ");
    late->SetEnabled(true);
    EXPECT_EQ(late->changes, "stop go ");
    EXPECT_EQ(recorder->changes, "stop go ");
}

TEST_F(MyPauseObjectTest, PausedTimeDoesNotCount)
{
    auto* worker = World::Create("worker")->AddComponent<Worker>();
    MyPauseObject::PauseAll(true);
    MyPauseObject::RunPausable(worker->Work());
    // The task was started during the pause, so not even its first line has run.
    Advance(1);
    EXPECT_EQ(worker->log, "");
    MyPauseObject::PauseAll(false);
    Advance(1);
    MyPauseObject::PauseAll(true);
    Advance(5);
    MyPauseObject::PauseAll(false);
    // Unpaused time is now 1 + 0.9 = 1.9 seconds, just short of 2; the 5 paused seconds don't
    // count. The next 0.2 seconds complete the wait.
    Advance(0.9);
    EXPECT_EQ(worker->log, "begins,");
    Advance(0.2);
    EXPECT_EQ(worker->log, "begins,ends");
}

TEST_F(MyPauseObjectTest, ActorsKeepTheirStateFromBeforeThePause)
{
    Object* object = World::Create("actor");
    auto* agent = object->AddComponent<PathAgent>();
    auto* animator = object->AddComponent<Animator>();
    auto* worker = object->AddComponent<Worker>();
    auto* actor = object->AddComponent<MyPauseActorObject>();
    ::Run(worker->CountFrames(), actor->Tag());
    // Both values differ from the defaults in MyPauseActorObject, so restoring true and 1 would
    // fail the test.
    agent->mayMove = false;
    animator->speed = 0.5f;

    MyPauseObject::PauseAll(true);
    Advance(1);
    EXPECT_EQ(worker->frames, 0);
    EXPECT_EQ(animator->speed, 0);
    MyPauseObject::PauseAll(false);
    Advance(0.1);
    EXPECT_GT(worker->frames, 0);
    EXPECT_FALSE(agent->mayMove);
    EXPECT_EQ(animator->speed, 0.5f);
}

TEST_F(MyPauseObjectTest, OnlyFlocksAreEnabledAfterThePause)
{
    Object* object = World::Create("bird");
    auto* animation = object->AddComponent<Animator>();
    object->AddComponent<MyPauseAnimationObject>();
    auto* worker = object->AddComponent<Worker>();
    auto* bird = object->AddComponent<MyPauseFlockChildObject>();
    // The bird's animation stays unset, so the Animator is left to MyPauseAnimationObject alone.
    bird->flockChild = worker;

    animation->SetEnabled(false);
    worker->SetEnabled(false);
    MyPauseObject::PauseAll(true);
    MyPauseObject::PauseAll(false);
    EXPECT_FALSE(animation->IsEnabled());
    EXPECT_TRUE(worker->IsEnabled());
}

TEST_F(MyPauseObjectTest, OnlyPlayingParticlesAreResumed)
{
    for (const bool isPlaying : {true, false})
    {
        Object* object = World::Create("sparks");
        auto* sparks = object->AddComponent<Particles>();
        sparks->rate = 10;
        isPlaying ? sparks->Play() : sparks->Stop();
        object->AddComponent<MyPauseParticleObject>();
        Advance(2);    // until the last particles have faded
        sparks->isLooping = isPlaying;
        // Read just before the pause, because this is the state that must return.
        const bool wasPlaying = sparks->IsPlaying();
        MyPauseObject::PauseAll(true);
        EXPECT_FALSE(sparks->IsPlaying());
        MyPauseObject::PauseAll(false);
        EXPECT_EQ(sparks->IsPlaying(), wasPlaying);
    }
}
