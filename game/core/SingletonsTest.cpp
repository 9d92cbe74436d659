#include "game/core/Singletons.h"

#include "engine/objects/WorldTest.h"
#include "game/core/Extensions.h"
#include "game/core/ListHelper.h"
#include "game/core/MakeLazySingleton.h"

#include <thread>

namespace
{
class Ledger : public LazySingleton<Ledger>
{
public:
    static inline std::atomic<int> made = 0;

private:
    friend class LazySingleton<Ledger>;

    Ledger() { ++made; }
};

struct Service : Singleton<Service>
{
};

struct Director : DestroyableSingleton<Director>
{
};

using SingletonsTest = WorldTest;
}

TEST_F(SingletonsTest, LazySingletonIsCreatedOnceForAllThreads)
{
    std::vector<std::jthread> readers;
    for (int reader = 0; reader < 8; ++reader)
        readers.emplace_back([] { Ledger::Instance(); });
    readers.clear();
    EXPECT_EQ(Ledger::made, 1);
}

TEST_F(SingletonsTest, SingletonSurvivesSceneChangesAndIsNeverCreatedAgain)
{
    Service* service = Service::Instance();
    EXPECT_TRUE(service->Owner()->name.starts_with("(singleton) ") && service->Owner()->name.ends_with("Service"));
    World::DestroyAll(false);
    EXPECT_EQ(Service::Instance(), service);
    service->DestroyMe();
    EXPECT_EQ(Service::Instance(), nullptr);
}

TEST_F(SingletonsTest, SingletonInTheSceneIsFoundAndKept)
{
    auto* placed = World::Create("placed")->AddComponent<Service>();
    EXPECT_EQ(Service::Instance(), placed);
    EXPECT_TRUE(placed->Owner()->IsPersistent());
}

TEST_F(SingletonsTest, EachSceneHasItsOwnDestroyableSingleton)
{
    const Ref<Director> first(Director::Instance());
    EXPECT_EQ(Director::Instance(), first.Get());
    World::DestroyAll(false);
    EXPECT_FALSE(first);
    World::Create("one")->AddComponent<Director>();
    World::Create("two")->AddComponent<Director>();
    EXPECT_EQ(Director::Instance()->Owner()->name, "one");
    EXPECT_EQ(complaints.size(), 1u);
}

TEST(GenericExtension, RemovesOneOccurrencePerElement)
{
    std::vector<int> list{1, 2, 1, 3, 1};
    GenericExtension::RemoveRange(list, {1, 1, 4});
    EXPECT_EQ(list, (std::vector{2, 3, 1}));
    const int taken = GenericExtension::GetRandomItem(list);
    EXPECT_EQ(list.size(), 2u);
    EXPECT_EQ(std::ranges::count(list, taken), 0);
    list.clear();
    EXPECT_THROW(GenericExtension::GetRandomItem(list), std::out_of_range);
}

using WorldObjectExtensionTest = WorldTest;

TEST_F(WorldObjectExtensionTest, FindsDepthFirstAndSetsLayersOfDescendants)
{
    struct Mark : Component
    {
    };

    Object* root = World::Create("root");
    Object* left = World::Create("left", root);
    Object* deep = World::Create("twin", left);
    World::Create("twin", root)->AddComponent<Mark>();
    EXPECT_EQ(WorldObjectExtension::Find("twin"), deep);
    root->SetTag("Home");
    EXPECT_EQ(WorldObjectExtension::Find("twin", "Home"), deep);
    EXPECT_EQ(WorldObjectExtension::Find("Twin"), nullptr);

    WorldObjectExtension::SetChildLayer<Mark>(root, Layer::Photo);
    EXPECT_EQ(deep->layer, Layer::Photo);
    EXPECT_EQ(root->Child("twin")->layer, Layer::Default);
    EXPECT_EQ(root->layer, Layer::Default);

    WorldObjectExtension::RemoveChilds(root);
    EXPECT_TRUE(root->Children().empty());
}
