#include "engine/objects/WorldTest.h"

namespace
{
std::string life;

struct Witness : Component
{
    void OnCreate() override { life += Owner()->name + ":create "; }

    void OnEnable() override { life += Owner()->name + ":enable "; }

    void OnStart() override { life += Owner()->name + ":start "; }

    void OnUpdate() override { life += Owner()->name + ":update "; }

    void OnDisable() override { life += Owner()->name + ":disable "; }

    void OnDestroy() override { life += Owner()->name + ":destroy "; }
};

struct Thrower : Component
{
    Ref<Object> nothing;
    int calls = 0;

    void OnUpdate() override
    {
        Component::OnUpdate();    // does nothing, also not to the next frames
        ++calls;
        nothing->SetActive(true);
    }
};

class ObjectTest : public WorldTest
{
protected:
    ObjectTest() { life.clear(); }
};

void ExpectNear(Vector3 actual, Vector3 expected)
{
    EXPECT_NEAR(glm::distance(actual, expected), 0, 1e-3) << glm::to_string(actual) << " is not " << glm::to_string(expected);
}
}

TEST_F(ObjectTest, LivesInOrder)
{
    Object* parent = World::Create("a");
    parent->SetActive(false);
    parent->AddComponent<Witness>();
    World::Create("b", parent)->AddComponent<Witness>();
    EXPECT_EQ(life, "");

    parent->SetActive(true);
    EXPECT_EQ(life, "a:create b:create a:enable b:enable ");
    life.clear();
    Advance(1 / 60.0);
    EXPECT_EQ(life, "a:start b:start a:update b:update ");
    life.clear();
    parent->SetActive(false);
    Advance(1 / 60.0);
    parent->SetActive(true);
    World::Destroy(parent);
    Advance(1 / 60.0);
    EXPECT_EQ(life, "a:disable b:disable a:enable b:enable a:disable b:disable a:destroy b:destroy ");
}

TEST_F(ObjectTest, ReadsAsGoneAtOnce)
{
    Object* parent = World::Create("parent");
    const Ref<Object> child(World::Create("child", parent));
    const Ref<Witness> witness(child->AddComponent<Witness>());
    World::Destroy(child.Get());
    EXPECT_FALSE(child);
    EXPECT_FALSE(witness);
    EXPECT_TRUE(parent->Children().empty());
    EXPECT_THROW(witness->DestroyMe(), EmptyRefError);

    const Ref<Object> next(World::Create("next"));    // may use the same slot
    Advance(1 / 60.0);
    EXPECT_FALSE(child);
    EXPECT_TRUE(next);
}

TEST_F(ObjectTest, AnErrorStopsOneCallback)
{
    auto* thrower = World::Create("a")->AddComponent<Thrower>();
    World::Create("b")->AddComponent<Witness>();
    Advance(2 / 60.0);
    EXPECT_EQ(thrower->calls, 2);
    EXPECT_TRUE(life.ends_with("b:update b:update ")) << life;
    EXPECT_EQ(complaints.size(), 2u);
}

TEST_F(ObjectTest, AnglesTurnAboutZThenXThenY)
{
    ExpectNear(FromAngles({0, 90, 0}) * Vector3(0, 0, 1), {1, 0, 0});     // to the right
    ExpectNear(FromAngles({90, 0, 0}) * Vector3(0, 0, 1), {0, -1, 0});    // down
    ExpectNear(FromAngles({0, 0, 90}) * Vector3(1, 0, 0), {0, 1, 0});
    ExpectNear(FromAngles({90, 90, 0}) * Vector3(0, 1, 0), {1, 0, 0});

    for (const Vector3 angles : {Vector3(10, 20, 30), Vector3(330, 200, 359), Vector3(0, 270, 0), Vector3(45, 0, 180)})
        ExpectNear(ToAngles(FromAngles(angles)), angles);
}

TEST_F(ObjectTest, KeepsItsPlaceOrItsPoseUnderANewParent)
{
    Object* first = World::Create("first");
    first->SetLocalPosition({10, 0, 0});
    Object* second = World::Create("second");
    second->SetLocalAngles({0, 90, 0});
    second->SetLocalScale(2);

    Object* child = World::Create("child", first);
    child->SetLocalPosition({0, 0, 3});
    child->SetParent(second);
    ExpectNear(child->Position(), {10, 0, 3});
    ExpectNear(child->Scale(), {1, 1, 1});

    child->SetLocalPosition({0, 0, 3});
    child->AttachTo(first);
    ExpectNear(child->Position(), {10, 0, 3});
    first->SetLocalPosition({20, 0, 0});
    ExpectNear(child->Position(), {20, 0, 3});
    ExpectNear(child->ToLocal({20, 0, 3}), {0, 0, 0});
}

TEST_F(ObjectTest, MirroredAndVanishingParentsKeepTheirChildrenWhole)
{
    Object* mirrored = World::Create("mirrored");
    mirrored->SetLocalScale({-1, 1, 1});
    Object* child = World::Create("child");
    child->SetLocalScale({-2, 2, 2});
    child->SetParent(mirrored);
    ExpectNear(child->Scale(), {-2, 2, 2});
    ExpectNear(child->LocalScale(), {2, 2, 2});

    Object* popup = World::Create("popup");
    popup->SetLocalScale(0);    // about to grow
    child->SetParent(popup);
    popup->SetLocalScale(1);
    ExpectNear(child->Position(), {0, 0, 0});
    ExpectNear(child->LocalScale(), {-2, 2, 2});
}

TEST_F(ObjectTest, PostedActionsRunInTheNextFrame)
{
    int runs = 0;
    World::Post(
        [&]
        {
            ++runs;
            World::Post([&] { ++runs; });
        });
    Advance(1 / 60.0);
    EXPECT_EQ(runs, 1);
    Advance(1 / 60.0);
    EXPECT_EQ(runs, 2);
}
