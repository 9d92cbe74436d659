#include "engine/objects/WorldTest.h"
#include "game/devtools/unused/MyAiMove.h"

namespace
{
class MyAiMoveTest : public WorldTest
{
protected:
    static MyAiMoveController* Make()
    {
        auto* walker = World::Create("Walker")->AddComponent<MyAiMoveController>();
        walker->speedForPath = 2;
        return walker;
    }
};
}

TEST_F(MyAiMoveTest, WalkersKeepTheirSpeedAndRoundOffCorners)
{
    MyAiMoveController* walker = Make();
    walker->ResolvePath({{0, 0, 0}, {2, 0, 0}, {4, 0, 0}});
    EXPECT_EQ(walker->Segments().size(), 2);
    Advance(1.5);
    EXPECT_NEAR(walker->Owner()->Position().x, 3, 0.05);

    walker->ResolvePath({{0, 0, 0}, {4, 0, 0}, {4, 0, 4}});
    ASSERT_EQ(walker->Segments().size(), 3);
    EXPECT_EQ(walker->Segments()[1].startPosition, Vector3(3.5f, 0, 0));
    EXPECT_EQ(walker->Segments()[1].endPosition, Vector3(4, 0, 0.5f));
    Advance(5);
    EXPECT_EQ(walker->Owner()->Position(), Vector3(4, 0, 4));
    EXPECT_TRUE(walker->Segments().empty());
}

TEST_F(MyAiMoveTest, WalkersBeyondTheLimitAreRefused)
{
    std::vector<MyAiMoveController*> crowd;
    for (size_t count = 0; count < MyAiMoveSystem::MAX_WALKING_TRANSFORM; ++count)
        crowd.push_back(Make());
    EXPECT_TRUE(complaints.empty());
    Make();
    EXPECT_EQ(complaints.size(), 1);
    World::Destroy(crowd[7]->Owner());
    Make();
    EXPECT_EQ(complaints.size(), 1);
}
