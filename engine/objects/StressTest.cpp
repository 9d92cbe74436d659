/*
 * Floods the world with random changes and checks that it can still be emptied. Callbacks, tweens,
 * tasks and posted actions lead back to Disturb, which applies a random action to random
 * Disturbers, so changes arrive while the world is in the middle of others. The fixed seeds allow
 * a failing run to be repeated, as long as the sequence of random calls stays the same.
 */
#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "engine/objects/WorldTest.h"

namespace
{
// In each of its callbacks, this component does something random to randomly chosen Disturbers, such as destroying or disabling them.
struct Disturber : Component
{
    static inline std::vector<Ref<Disturber>> all;
    static inline int depth = 0;    // number of nested calls to Disturb

    static Disturber* Any()
    {
        // Destroyed Disturbers leave empty Refs behind. Removing them first makes the choice fall
        // on a live one, and `all.size()` counts only live ones right after this call.
        std::erase(all, nullptr);
        return all.empty() ? nullptr : all[Random::Range(0, static_cast<int>(all.size()))].Get();
    }

    static void Make()
    {
        Disturber* parent = Any();
        Object* object = World::Create("disturber", parent && Random::Range(0, 3) > 0 ? parent->Owner() : nullptr);
        if (Random::Range(0, 4) == 0)
            object->SetActive(false);
        all.emplace_back(object->AddComponent<Disturber>());
    }

    static void Disturb()
    {
        Disturber* one = Any();
        Disturber* other = Any();
        // If `one` was found, so was `other`, possibly the same Disturber. Actions can run
        // callbacks that call Disturb again: calls at depths 0 to 3 act, and a fifth nested call
        // returns here.
        if (!one || depth > 3)
            return;

        ++depth;
        switch (Random::Range(0, 16))
        {
        case 0:
            if (all.size() < 300)
                Make();
            Make();
            break;
        case 1:
            one->DestroyMe();
            break;
        case 2:
            World::Destroy(one);
            break;
        case 3:
            one->Owner()->SetActive(!one->Owner()->IsActive());
            break;
        case 4:
            one->SetEnabled(!one->IsEnabled());
            break;
        case 5:
            // `other` may be `one` itself or sit below it, so this also tries parents that would
            // close a loop in the tree.
            one->Owner()->SetParent(other->Owner());
            break;
        case 6:
            one->Owner()->AttachTo(nullptr);
            break;
        // One task in five gets the shared tag that case 10 pauses and resumes. The others are
        // tagged with `one`, the tag that case 9 kills.
        case 7:
            ::Run(one->DisturbOverFrames(other), Random::Range(0, 5) == 0 ? TaskTag("disturbances") : TaskTag(one));
            break;
        case 8:
            Outlive(one->DisturbOverFrames(other));
            break;
        case 9:
            Tasks::Kill(one);
            break;
        case 10:
            Random::Range(0, 2) == 0 ? Tasks::Pause("disturbances") : Tasks::Resume("disturbances");
            break;
        case 11:
            one->MoveTo({1, 2, 3}, Random::Range(0.0, 0.2)).OnEnd(Disturb);
            break;
        case 12:
            Tween::Count(one, 0, 1, 0.1, [](float) { Disturb(); });
            break;
        case 13:
            Tween::CancelAll(other->Owner(), Random::Range(0, 2) == 0);
            break;
        case 14:
            World::Post(Disturb);
            break;
        default:
            one->Invoke(Random::Range(0.0, 0.1), Disturb);
        }
        --depth;
    }

    Task DisturbOverFrames(Ref<Disturber> other)
    {
        // `other` is a by-value parameter, so the suspended task holds its own Ref, which becomes
        // empty if the target is destroyed between two steps.
        Disturb();
        co_await NextFrame();
        Disturb();
        co_await Until(
            []
            {
                Disturb();
                return Random::Range(0, 3) == 0;
            });
        if (other && Random::Range(0, 2) == 0)
            co_await other->DisturbOverFrames(Any());
        co_await Seconds(Random::Range(0.0, 0.1));
        co_await ::Run(DisturbAtEndOfFrame());
        other->Owner()->SetLocalPosition({0, 0, 0});    // throws if `other` has been destroyed; that must end only this task
    }

    Task DisturbAtEndOfFrame()
    {
        co_await EndOfFrame();
        Disturb();
    }

    void OnCreate() override { Disturb(); }

    void OnEnable() override { Disturb(); }

    void OnStart() override { Disturb(); }

    void OnUpdate() override
    {
        if (Random::Range(0, 8) == 0)
            Disturb();
    }

    void OnDisable() override { Disturb(); }

    void OnDestroy() override { Disturb(); }
};

using StressTest = WorldTest;
}

// Most of the bugs that this test can expose are memory errors, which only a build with sanitizers reports.
TEST_F(StressTest, TheWorldSurvivesRandomChangesInEveryCallback)
{
    for (int seed = 1; seed <= 8; ++seed)
    {
        Random::Seed(seed);
        Disturber::all.clear();
        for (int frame = 0; frame < 120; ++frame)
        {
            // Any has to come first, because it drops the empty Refs that would inflate the size.
            // Make can set off callbacks that destroy Disturbers, so the loop checks again after
            // each one.
            while (Disturber::Any() == nullptr || Disturber::all.size() < 40)
                Disturber::Make();
            Advance(1 / 60.0);
        }
        World::Reset();
        EXPECT_TRUE(World::Roots().empty()) << "seed " << seed;
        EXPECT_EQ(Tasks::Count(), 0) << "seed " << seed;
    }
}
