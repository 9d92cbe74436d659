#include "engine/render/Camera.h"

#include "engine/objects/WorldTest.h"

namespace
{
class CameraTest : public WorldTest
{
protected:
    CameraTest() { Screen::Resize(1080, 1920); }

    Object* object = World::Create("Camera");
    Camera* camera = object->AddComponent<Camera>();
};

void ExpectNear(Vector3 actual, Vector3 expected)
{
    EXPECT_LT(glm::distance(actual, expected), 0.01f) << "expected " << glm::to_string(expected) << ", found " << glm::to_string(actual);
}
}

TEST_F(CameraTest, PointsToTheRightAppearOnTheRightAndPointsAboveAtTheTop)
{
    object->SetPosition({0, 2, -10});
    ExpectNear(camera->ToScreen({0, 2, 0}), {540, 960, 10});
    const float toTheEdge = 10 * std::tan(glm::radians(30.0f));    // the field of view is 60 degrees, half of it above the centre
    ExpectNear(camera->ToView({0, 2 + toTheEdge, 0}), {0.5, 1, 10});
    EXPECT_GT(camera->ToScreen({1, 2, 0}).x, 540);
    EXPECT_LT(camera->ToScreen({0, 2, -20}).z, 0) << "a point behind the camera must have a negative z";

    object->SetAngles({0, 90, 0});    // the camera now looks to the right, so points that were ahead are on its left
    EXPECT_LT(camera->ToScreen({5, 2, 0}).x, 540);
}

TEST_F(CameraTest, ToWorldAndRayThroughReverseToScreen)
{
    object->SetPosition({3, 10, -21});
    object->SetAngles({12, 30, 5});
    const Vector3 point(6, 1, 4);
    for (const Projection projection : {Projection::Perspective, Projection::Orthographic})
    {
        camera->projection = projection;
        const Vector3 shown = camera->ToScreen(point);
        ExpectNear(camera->ToWorld(shown), point);
        const Ray ray = camera->RayThrough(shown);
        ExpectNear(ray.origin + ray.direction * glm::distance(ray.origin, point), point);

        const Vector4 drawn = camera->ProjectionMatrix() * camera->ViewMatrix() * Vector4(point, 1);
        ExpectNear(Vector3(Vector2(drawn) / drawn.w * 0.5f + 0.5f, shown.z), camera->ToView(point));
    }
}

TEST_F(CameraTest, TheMainCameraHasTheLowestDepthOfThoseThatDrawToTheScreen)
{
    World::Create("Above")->AddComponent<Camera>()->depth = 1;
    Camera* photo = World::Create("Photo")->AddComponent<Camera>();
    photo->target = "photo";    // draws into a texture, so it can't be the main camera, even with a lower depth
    photo->depth = -1;
    EXPECT_EQ(Camera::Main(), camera);
    EXPECT_EQ(Camera::InOrder().front(), photo);
    camera->SetEnabled(false);
    EXPECT_EQ(Camera::Main()->Owner()->name, "Above");
}
