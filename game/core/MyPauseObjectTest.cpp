#include "game/core/MyPauseObjects.h"

#include "engine/objects/WorldTest.h"
#include "engine/render/Particles.h"

namespace
{
struct Statue : MyPauseObject
{
    std::string changes;

    void OnChangePause(bool pause) override { changes += pause ? "stop " : "go "; }
};

struct Clerk : Component
{
    std::string story;

    Task Work()
    {
        story += "begins,";
        co_await MyPauseObject::WaitForSeconds(2);
        story += "ends";
    }

    Task Breathe()
    {
        while (true)
        {
            co_await NextFrame();
            ++breaths;
        }
    }

    int breaths = 0;
};

using MyPauseObjectTest = WorldTest;
}

TEST_F(MyPauseObjectTest, EachHearsOnlyChangesOfItsOwnState)
{
    auto* statue = World::Create("statue")->AddComponent<Statue>();
    MyPauseObject::PauseAll(true);
    MyPauseObject::PauseAll(true);
    EXPECT_EQ(statue->changes, "stop ");

    auto* late = World::Create("late")->AddComponent<Statue>();
    EXPECT_EQ(late->changes, "stop ");
    late->SetEnabled(false);
    MyPauseObject::PauseAll(false);
    EXPECT_EQ(late->changes, "stop ");
    late->SetEnabled(true);
    EXPECT_EQ(late->changes, "stop go ");
    EXPECT_EQ(statue->changes, "stop go ");
}

TEST_F(MyPauseObjectTest, PausedTimeDoesNotCount)
{
    auto* clerk = World::Create("clerk")->AddComponent<Clerk>();
    MyPauseObject::PauseAll(true);
    MyPauseObject::RunPausable(clerk->Work());
    Advance(1);
    EXPECT_EQ(clerk->story, "");
    MyPauseObject::PauseAll(false);
    Advance(1);
    MyPauseObject::PauseAll(true);
    Advance(5);
    MyPauseObject::PauseAll(false);
    Advance(0.9);
    EXPECT_EQ(clerk->story, "begins,");
    Advance(0.2);
    EXPECT_EQ(clerk->story, "begins,ends");
}

TEST_F(MyPauseObjectTest, ActorsGoOnAsTheyWere)
{
    Object* object = World::Create("actor");
    auto* agent = object->AddComponent<PathAgent>();
    auto* animator = object->AddComponent<Animator>();
    auto* clerk = object->AddComponent<Clerk>();
    auto* actor = object->AddComponent<MyPauseActorObject>();
    ::Run(clerk->Breathe(), actor->Tag());
    agent->mayMove = false;
    animator->speed = 0.5f;

    MyPauseObject::PauseAll(true);
    Advance(1);
    EXPECT_EQ(clerk->breaths, 0);
    EXPECT_EQ(animator->speed, 0);
    MyPauseObject::PauseAll(false);
    Advance(0.1);
    EXPECT_GT(clerk->breaths, 0);
    EXPECT_FALSE(agent->mayMove);
    EXPECT_EQ(animator->speed, 0.5f);
}

TEST_F(MyPauseObjectTest, ClipsAndFlocksSwitchOffAndOn)
{
    Object* object = World::Create("bird");
    auto* animation = object->AddComponent<Animator>();
    object->AddComponent<MyPauseAnimationObject>();
    auto* clerk = object->AddComponent<Clerk>();
    auto* bird = object->AddComponent<MyPauseFlockChildObject>();
    bird->flockChild = clerk;

    animation->SetEnabled(false);
    clerk->SetEnabled(false);
    MyPauseObject::PauseAll(true);
    MyPauseObject::PauseAll(false);
    EXPECT_FALSE(animation->IsEnabled());
    EXPECT_TRUE(clerk->IsEnabled());
}

TEST_F(MyPauseObjectTest, OnlyWhatFlewFliesOn)
{
    for (const bool isPlaying : {true, false})
    {
        Object* object = World::Create("sparks");
        auto* sparks = object->AddComponent<Particles>();
        sparks->rate = 10;
        isPlaying ? sparks->Play() : sparks->Stop();
        object->AddComponent<MyPauseParticleObject>();
        Advance(2);    // the last ones have gone out
        sparks->isLooping = isPlaying;
        const bool wasPlaying = sparks->IsPlaying();
        MyPauseObject::PauseAll(true);
        EXPECT_FALSE(sparks->IsPlaying());
        MyPauseObject::PauseAll(false);
        EXPECT_EQ(sparks->IsPlaying(), wasPlaying);
    }
}
