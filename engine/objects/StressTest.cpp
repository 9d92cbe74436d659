#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "engine/objects/WorldTest.h"

namespace
{
// Does something wild in each of its callbacks, to whoever it finds.
struct Imp : Component
{
    static inline std::vector<Ref<Imp>> all;
    static inline int depth = 0;

    static Imp* Any()
    {
        std::erase(all, nullptr);
        return all.empty() ? nullptr : all[Random::Range(0, static_cast<int>(all.size()))].Get();
    }

    static void Make()
    {
        Imp* parent = Any();
        Object* object = World::Create("imp", parent && Random::Range(0, 3) > 0 ? parent->Owner() : nullptr);
        if (Random::Range(0, 4) == 0)
            object->SetActive(false);
        all.emplace_back(object->AddComponent<Imp>());
    }

    static void Mischief()
    {
        Imp* imp = Any();
        Imp* other = Any();
        if (!imp || depth > 3)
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
            imp->DestroyMe();
            break;
        case 2:
            World::Destroy(imp);
            break;
        case 3:
            imp->Owner()->SetActive(!imp->Owner()->IsActive());
            break;
        case 4:
            imp->SetEnabled(!imp->IsEnabled());
            break;
        case 5:
            imp->Owner()->SetParent(other->Owner());
            break;
        case 6:
            imp->Owner()->AttachTo(nullptr);
            break;
        case 7:
            ::Run(imp->Prank(other), Random::Range(0, 5) == 0 ? TaskTag("pranks") : TaskTag(imp));
            break;
        case 8:
            Outlive(imp->Prank(other));
            break;
        case 9:
            Tasks::Kill(imp);
            break;
        case 10:
            Random::Range(0, 2) == 0 ? Tasks::Pause("pranks") : Tasks::Resume("pranks");
            break;
        case 11:
            imp->MoveTo({1, 2, 3}, Random::Range(0.0, 0.2)).OnEnd(Mischief);
            break;
        case 12:
            Tween::Count(imp, 0, 1, 0.1, [](float) { Mischief(); });
            break;
        case 13:
            Tween::CancelAll(other->Owner(), Random::Range(0, 2) == 0);
            break;
        case 14:
            World::Post(Mischief);
            break;
        default:
            imp->Invoke(Random::Range(0.0, 0.1), Mischief);
        }
        --depth;
    }

    Task Prank(Ref<Imp> other)
    {
        Mischief();
        co_await NextFrame();
        Mischief();
        co_await Until(
            []
            {
                Mischief();
                return Random::Range(0, 3) == 0;
            });
        if (other && Random::Range(0, 2) == 0)
            co_await other->Prank(Any());
        co_await Seconds(Random::Range(0.0, 0.1));
        co_await ::Run(Sulk());
        other->Owner()->SetLocalPosition({0, 0, 0});    // it may be gone
    }

    Task Sulk()
    {
        co_await EndOfFrame();
        Mischief();
    }

    void OnCreate() override { Mischief(); }

    void OnEnable() override { Mischief(); }

    void OnStart() override { Mischief(); }

    void OnUpdate() override
    {
        if (Random::Range(0, 8) == 0)
            Mischief();
    }

    void OnDisable() override { Mischief(); }

    void OnDestroy() override { Mischief(); }
};

using StressTest = WorldTest;
}

// The sanitizers watch.
TEST_F(StressTest, NothingBreaksWhateverTheGameDoes)
{
    for (int seed = 1; seed <= 8; ++seed)
    {
        Random::Seed(seed);
        Imp::all.clear();
        for (int frame = 0; frame < 120; ++frame)
        {
            while (Imp::Any() == nullptr || Imp::all.size() < 40)
                Imp::Make();
            Advance(1 / 60.0);
        }
        World::Reset();
        EXPECT_TRUE(World::Roots().empty()) << seed;
        EXPECT_EQ(Tasks::Count(), 0) << seed;
    }
}
