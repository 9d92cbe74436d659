#include "engine/objects/WorldTest.h"
#include "engine/paths/Paths.h"

using IslandTest = WorldTest;

// With everything built that an area can have.
TEST_F(IslandTest, EveryAreaCanBeReachedOnFoot)
{
    Object* island = Layout::Create("Island");
    ASSERT_TRUE(island);
    const Vector3 yard(0, 0, -4);
    const Vector3 home = Paths::Nearest(island->Child("Area1")->Position() + yard, Paths::Places::Walkable);
    for (int number = 2; number <= 12; ++number)
    {
        const std::string name = "Area" + std::to_string(number);
        const Vector3 goal = Paths::Nearest(island->Child(name)->Position() + yard);
        const std::vector<Vector3> way = Paths::Find(home, goal);
        ASSERT_FALSE(way.empty()) << name;
        EXPECT_LT(glm::distance(way.back(), goal), 1)
            << name << " ends at " << glm::to_string(way.back()) << ", not " << glm::to_string(goal);
    }
}
