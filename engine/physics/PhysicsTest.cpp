#include "engine/objects/WorldTest.h"
#include "engine/physics/Collider.h"

namespace
{
struct Puddle : TriggerVolume
{
    std::string trace;    // which objects have entered and left

    void OnEnter(Object* object) override { trace += object->name + " in,"; }

    void OnLeave(Object* object) override { trace += object->name + " out,"; }
};

class PhysicsTest : public WorldTest
{
protected:
    template <class T = Collider>
    static T* Make(std::string_view name, Vector3 position, Vector3 size = Vector3(1), SolidShape shape = SolidShape::Box)
    {
        Object* object = World::Create(name);
        object->SetLocalPosition(position);
        T* collider = object->AddComponent<T>();
        collider->size = size;
        collider->shape = shape;
        return collider;
    }
};
}

TEST_F(PhysicsTest, ARayHitsTheNearestColliderOnItsLayers)
{
    Make("far", {0, 0, 10})->Owner()->SetTag("Celestial");
    Collider* near = Make("near", {0, 0, 5}, {1, 4, 1}, SolidShape::Capsule);
    const auto cast = [](Vector3 origin, Vector3 direction, float atMost = 100, uint32_t layers = Physics::AllLayers)
    {
        const Physics::Hit hit = Physics::Raycast({origin, glm::normalize(direction)}, atMost, layers);
        return hit ? hit.object->name : "";
    };

    EXPECT_EQ(cast({0, 0, 0}, {0, 0, 1}), "near");
    EXPECT_EQ(cast({0, 0, 0}, {0, 0, -1}), "");
    EXPECT_EQ(cast({0, 0, 0}, {0, 0, 1}, 4), "");
    EXPECT_EQ(cast({0, 3, 5}, {0, -1, 0}), "near");
    EXPECT_EQ(cast({0.45f, 1.95f, 0}, {0, 0, 1}), "");    // misses, because the top of the capsule is rounded
    near->Owner()->layer = Layer::Sky;
    EXPECT_EQ(cast({0, 0, 0}, {0, 0, 1}, 100, 1u << static_cast<int>(Layer::Default)), "far");
    near->SetEnabled(false);
    EXPECT_EQ(cast({0, 0, 0}, {0, 0, 1}), "far");

    const Physics::Hit hit = Physics::Raycast({});
    EXPECT_EQ(hit.object->Tag(), "Celestial");
    EXPECT_FLOAT_EQ(hit.distance, 9.5f);
    EXPECT_EQ(hit.point, Vector3(0, 0, 9.5f));
}

TEST_F(PhysicsTest, CollidersRotateAndScaleWithTheirObjects)
{
    Collider* wall = Make("wall", {0, 0, 5}, {4, 1, 0.2f});
    EXPECT_TRUE(Physics::Raycast({{1.5f, 0, 0}}));
    wall->Owner()->SetLocalAngles({0, 90, 0});
    EXPECT_FALSE(Physics::Raycast({{1.5f, 0, 0}}));
    EXPECT_FLOAT_EQ(Physics::Raycast({}).distance, 3);
    wall->Owner()->SetLocalScale(2);
    EXPECT_FLOAT_EQ(Physics::Raycast({}).distance, 1);
}

TEST_F(PhysicsTest, RaysMissHiddenObjectsAndTheirChildren)
{
    Object* bubble = Make("bubble", {0, 0, 5}, {1, 1, 1})->Owner();
    Object* billboard = World::Create("billboard");
    bubble->SetParent(billboard);
    EXPECT_TRUE(Physics::Raycast({}));
    billboard->layer = Layer::Hidden;
    EXPECT_FALSE(Physics::Raycast({}));
    billboard->layer = Layer::Sky;
    EXPECT_TRUE(Physics::Raycast({}));
}

TEST_F(PhysicsTest, ATriggerVolumeNoticesWhatEntersAndLeaves)
{
    auto* puddle = Make<Puddle>("puddle", {0, 0, 0}, {2, 1, 2});
    Collider* cat = Make("cat", {-3, 0.5f, 0}, {0.6f, 1.5f, 0.6f}, SolidShape::Capsule);
    Make("stone", {1.6f, 0, 1.6f}, Vector3(1), SolidShape::Ball);    // near a corner of the puddle, but outside
    cat->MoveXTo(3, 1);
    Advance(0.5);
    EXPECT_EQ(puddle->trace, "cat in,");
    Advance(0.6);
    EXPECT_EQ(puddle->trace, "cat in,cat out,");
}
