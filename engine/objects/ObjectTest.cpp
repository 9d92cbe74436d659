/*
 * Checks what objects and components promise to game code: the order of callbacks, when Refs
 * become empty, what an exception stops, how transforms follow a change of parent, and when posted
 * actions run. Recorders append to one shared string, which a test compares with the expected
 * order. Activation and destruction call back at once, while OnStart and OnUpdate wait for a
 * frame, which Advance supplies.
 */
#include "engine/objects/WorldTest.h"

namespace
{
std::string callbacks;    // the callbacks that all Recorders have received, in order: "name:create name:enable "

struct Recorder : Component
{
    void OnCreate() override { callbacks += Owner()->name + ":create "; }

    void OnEnable() override { callbacks += Owner()->name + ":enable "; }

    void OnStart() override { callbacks += Owner()->name + ":start "; }

    void OnUpdate() override { callbacks += Owner()->name + ":update "; }

    void OnDisable() override { callbacks += Owner()->name + ":disable "; }

    void OnDestroy() override { callbacks += Owner()->name + ":destroy "; }
};

struct Thrower : Component
{
    // Stays empty, so `->` on it throws in each OnUpdate. `calls` is raised before that and
    // therefore counts the failed calls too.
    Ref<Object> nothing;
    int calls = 0;

    void OnUpdate() override
    {
        Component::OnUpdate();    // allowed, although it does nothing
        ++calls;
        nothing->SetActive(true);
    }
};

class ObjectTest : public WorldTest
{
protected:
    // The string outlives a single test, so each new fixture has to empty it.
    ObjectTest() { callbacks.clear(); }
};

void ExpectNear(Vector3 actual, Vector3 expected)
{
    EXPECT_NEAR(glm::distance(actual, expected), 0, 1e-3) << glm::to_string(actual) << " is not " << glm::to_string(expected);
}
}

TEST_F(ObjectTest, CallbacksComeInOrder)
{
    Object* parent = World::Create("a");
    parent->SetActive(false);
    parent->AddComponent<Recorder>();
    World::Create("b", parent)->AddComponent<Recorder>();
    EXPECT_EQ(callbacks, "");

    parent->SetActive(true);
    EXPECT_EQ(callbacks, "a:create b:create a:enable b:enable ");
    callbacks.clear();
    Advance(1 / 60.0);
    EXPECT_EQ(callbacks, "a:start b:start a:update b:update ");
    callbacks.clear();
    parent->SetActive(false);
    // This frame adds nothing, because disabled components have left the update list. The
    // activation after it brings only OnEnable: OnCreate and OnStart run once in a component's
    // life.
    Advance(1 / 60.0);
    parent->SetActive(true);
    World::Destroy(parent);
    Advance(1 / 60.0);
    EXPECT_EQ(callbacks, "a:disable b:disable a:enable b:enable a:disable b:disable a:destroy b:destroy ");
}

TEST_F(ObjectTest, RefsAreEmptyAsSoonAsTheirTargetIsDestroyed)
{
    Object* parent = World::Create("parent");
    const Ref<Object> child(World::Create("child", parent));
    const Ref<Recorder> component(child->AddComponent<Recorder>());
    World::Destroy(child.Get());
    EXPECT_FALSE(child);
    EXPECT_FALSE(component);
    EXPECT_TRUE(parent->Children().empty());
    EXPECT_THROW(component->DestroyMe(), EmptyRefError);

    const Ref<Object> next(World::Create("next"));    // may reuse the child's slot (see Entity), but `child` must stay empty
    Advance(1 / 60.0);
    EXPECT_FALSE(child);
    EXPECT_TRUE(next);
}

TEST_F(ObjectTest, AnExceptionEndsOnlyTheCallbackThatThrowsIt)
{
    auto* thrower = World::Create("a")->AddComponent<Thrower>();
    World::Create("b")->AddComponent<Recorder>();
    Advance(2 / 60.0);
    EXPECT_EQ(thrower->calls, 2);
    // `a` started first and so updates first. Both updates of `b` therefore follow an exception in
    // the same frame.
    EXPECT_TRUE(callbacks.ends_with("b:update b:update ")) << callbacks;
    EXPECT_EQ(complaints.size(), 2u);
}

TEST_F(ObjectTest, AnglesRotateAboutZThenXThenY)
{
    ExpectNear(FromAngles({0, 90, 0}) * Vector3(0, 0, 1), {1, 0, 0});     // points right
    ExpectNear(FromAngles({90, 0, 0}) * Vector3(0, 0, 1), {0, -1, 0});    // points down
    ExpectNear(FromAngles({0, 0, 90}) * Vector3(1, 0, 0), {0, 1, 0});
    // Depends on the order: x turns up to forward, then y turns forward to right. With y first,
    // the result would be (0, 0, 1).
    ExpectNear(FromAngles({90, 90, 0}) * Vector3(0, 1, 0), {1, 0, 0});

    // x stays within 90 degrees of zero (330 is -30). Beyond that, a second set of angles
    // describes the same rotation, and the round trip could return that one instead.
    for (const Vector3 angles : {Vector3(10, 20, 30), Vector3(330, 200, 359), Vector3(0, 270, 0), Vector3(45, 0, 180)})
        ExpectNear(ToAngles(FromAngles(angles)), angles);
}

TEST_F(ObjectTest, SetParentKeepsTheWorldTransformAndAttachToTheLocalOne)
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

    // Under `second`, this local position means (6, 0, 0) in the world. AttachTo carries the local
    // value over, and `first` at x = 10 turns it into (10, 0, 3).
    child->SetLocalPosition({0, 0, 3});
    child->AttachTo(first);
    ExpectNear(child->Position(), {10, 0, 3});
    first->SetLocalPosition({20, 0, 0});
    ExpectNear(child->Position(), {20, 0, 3});
    ExpectNear(child->ToLocal({20, 0, 3}), {0, 0, 0});

    child->SetLocalScale(3);
    first->SetParent(child);    // does nothing, because `child` is a child of `first`
    ExpectNear(first->Scale(), {1, 1, 1});
}

TEST_F(ObjectTest, AParentWithANegativeOrZeroScaleDoesNotDistortItsChildren)
{
    Object* mirrored = World::Create("mirrored");
    mirrored->SetLocalScale({-1, 1, 1});
    Object* child = World::Create("child");
    child->SetLocalScale({-2, 2, 2});
    child->SetParent(mirrored);
    ExpectNear(child->Scale(), {-2, 2, 2});
    ExpectNear(child->LocalScale(), {2, 2, 2});

    Object* popup = World::Create("popup");
    popup->SetLocalScale(0);    // the scale at which its opening animation starts
    child->SetParent(popup);
    // Under a parent of scale 0, no local scale can keep the world scale. The child is expected to
    // take its former world scale, (-2, 2, 2), as its local one.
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
    // The inner action is posted while the outer one runs, so it has to wait for the second frame.
    Advance(1 / 60.0);
    EXPECT_EQ(runs, 1);
    Advance(1 / 60.0);
    EXPECT_EQ(runs, 2);
}
