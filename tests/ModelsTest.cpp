#include "engine/base/Content.h"
#include "engine/motion/Pose.h"
#include "engine/motion/StateMachine.h"
#include "engine/render/Models.h"
#include "game/GameTest.h"
#include "game/tables/AnimalTable.h"
#include "game/tables/HumanCharTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/MakingObjTable.h"
#include "game/tables/Tables.h"
#include "game/tables/TransformTable.h"

// Tests that the models match the game's tables, skeletons and state machines.
class ModelsTest : public testing::Test, protected ErrorWatch
{
protected:
    static bool HasClip(const std::vector<ClipData>& clips, const std::string& name)
    {
        return std::ranges::find(clips, name, &ClipData::Name) != clips.end();
    }
};

TEST_F(ModelsTest, EveryTableRowHasItsModel)
{
    ASSERT_EQ(Tables::Initialize(), std::vector<std::string>());
    std::vector<std::string> names{"Sam"};
    for (const auto& human : HumanCharTable::Instance()->HumanCharTableList())
        names.insert(names.end(), {human.HumanCharId, human.HumanCharId + "Bare"});
    for (const auto& animal : AnimalTable::Instance()->AnimalTableList())
        names.push_back(animal.AnimalId);
    for (const auto& equip : HumanEquipTable::Instance()->HumanEquipTableInfoList())
        names.push_back(equip.HumanEquipId);
    for (const auto& decoration : MakingObjTable::Instance()->MakingObjTableInfoList())
        names.push_back(decoration.MakingObjId);
    for (const auto& look : TransformTable::Instance()->TransformTableInfoList())
        names.push_back(look.CustomizeId);
    for (const std::string& name : names)
        EXPECT_TRUE(Content::Has("models/" + name + ".model")) << name;
}

TEST_F(ModelsTest, EveryModelHasValidVerticesAndSkeleton)
{
    for (const std::string& file : Content::List("models/"))
    {
        const std::filesystem::path path(file);
        if (path.extension() != ".model")
            continue;
        const ModelData* model = Models::Find(path.lexically_relative("models").replace_extension().string());
        ASSERT_TRUE(model) << file;
        const std::vector<VertexData> vertices = Models::Read(*model).vertices;
        const ModelShape far = Models::Read(*model, Lod::Far);
        EXPECT_GT(model->Triangles[0], 0) << file;
        EXPECT_LE(far.indices.size(), model->Triangles[0] * 3) << file;
        EXPECT_LE(far.vertices.size(), vertices.size()) << file;
        if (!model->Skeleton.empty())
            EXPECT_TRUE(Models::FindSkeleton(model->Skeleton)) << file;

        const auto isValid = [&](const VertexData& vertex)
        {
            const bool areWeightsComplete = std::accumulate(vertex.Weights.begin(), vertex.Weights.end(), 0) == 255;
            const bool areBonesValid = model->Bones.empty() || std::ranges::max(vertex.Bones) < model->Bones.size();
            return areWeightsComplete && areBonesValid && std::abs(glm::length(Vector3(vertex.Normal)) - 1) < 0.01f;
        };
        EXPECT_TRUE(std::ranges::all_of(vertices, isValid)) << file;
    }
    Models::Forget();
}

TEST_F(ModelsTest, CharactersAndAnimalsStandOnTheGround)
{
    ASSERT_EQ(Tables::Initialize(), std::vector<std::string>());
    std::vector<std::string> names;
    for (const auto& human : HumanCharTable::Instance()->HumanCharTableList())
        names.push_back(human.HumanCharId);
    for (const auto& animal : AnimalTable::Instance()->AnimalTableList())
        names.push_back(animal.AnimalId);
    for (const std::string& name : names)
    {
        const ModelData* model = Models::Find(name);
        const std::vector<glm::mat4x3> skin = Pose(*model).Skin();
        float lowest = 1;
        for (const VertexData& vertex : Models::Read(*model).vertices)
            lowest = std::min(lowest, (skin[vertex.Bones[0]] * Vector4(vertex.Position, 1)).y);
        EXPECT_NEAR(lowest, 0, 0.03f) << name;
    }
    Models::Forget();
}

TEST_F(ModelsTest, EveryAnimationStateHasItsClip)
{
    struct Case
    {
        std::string machine, skeleton;
    };

    for (const Case& c : {Case{"Human", "TwoLegs"}, Case{"Animal", "FourLegs"}, Case{"Animal", "Wings"}})
        for (const StateMachine::State& state : StateMachine::Find(c.machine)->states)
            EXPECT_TRUE(HasClip(Models::FindSkeleton(c.skeleton)->Clips, state.clip))
                << c.machine << ".xml, state " << state.name << ": expected a clip of " << c.skeleton << ".clay, found " << state.clip;
    StateMachine::Forget();
    Models::Forget();
}
