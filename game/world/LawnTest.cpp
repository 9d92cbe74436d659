#include "game/world/Lawn.h"

#include "engine/objects/WorldTest.h"
#include "engine/paths/Paths.h"
#include "engine/render/Model.h"
#include "engine/render/Models.h"
#include "engine/render/Renderer.h"

namespace
{
// A fixture with 20 by 20 metres of ground. The western half is green, the eastern half is sand.
class LawnTest : public WorldTest
{
protected:
    LawnTest()
    {
        EXPECT_TRUE(Renderer::Open());
        Renderer::SetDrawing(false);
        ModelData ground{.Indices = {0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7}, .Minimum = {-10, 0, -10}, .Maximum = {10, 0, 10}};
        for (const float west : {-10.0f, 0.0f})
            for (const Vector2 corner : {Vector2(0, -10), {0, 10}, {10, 10}, {10, -10}})
                ground.Vertices.push_back(
                    {.Position = {west + corner.x, 0, corner.y},
                     .Normal = Vector3(0, 1, 0),
                     .Colour = west < 0 ? std::array<uint8_t, 4>{0x7C, 0xC2, 0x8A} : std::array<uint8_t, 4>{0xE8, 0xD3, 0xA4}});
        std::string bytes;
        WriteBinary(bytes, ground);
        Models::Forget();    // an earlier test may have loaded the real island
        Content::Provide("models/Island.model", bytes);
    }

    ~LawnTest() override { Models::Forget(); }

    size_t ShownWithin(Vector3 middle, float distance) const
    {
        return std::ranges::count_if(lawn->plants, [&](const ScatteredModels::Plant& plant)
                                     { return plant.isShown && glm::distance(plant.position, middle) < distance; });
    }

    Lawn* lawn = nullptr;
};
}

TEST_F(LawnTest, PlantsGrowOnlyOnGreenGroundAndNotBelowObstacles)
{
    Content::Provide("layouts/Shown.xml", R"(
        <Object>
            <Model model="Island" class="PathGround Lawn"/>
            <PathObstacle name="house" active="false" position="-5 2 0" size="4 4 4"/>
        </Object>)");
    Object* land = Layout::Create("Shown");
    lawn = land->GetComponentInChildren<Lawn>();
    Advance(0.1);
    EXPECT_GT(ShownWithin({-5, 0, 0}, 2), 10u);
    for (const ScatteredModels::Plant& plant : lawn->plants)
        EXPECT_LT(plant.position.x, 0);

    land->Child("house")->SetActive(true);
    Advance(2);
    EXPECT_EQ(ShownWithin({-5, 0, 0}, 2), 0u);
    EXPECT_GT(ShownWithin({-5, 0, 7}, 2), 10u);

    land->Child("house")->SetActive(false);
    Advance(2);
    EXPECT_GT(ShownWithin({-5, 0, 0}, 2), 10u);
}
