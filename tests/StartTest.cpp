#include "engine/app/App.h"
#include "engine/layout/Scenes.h"
#include "game/GameTest.h"

TEST_F(GameTest, StartsOnAnEmptyProfileAndAgainOnItsOwn)
{
    EXPECT_EQ(Scenes::Current(), "scTitle");
    Advance(3);
    Away(8 * 3600);
    Quit();
    EXPECT_FALSE(App::IsRunning());
    Start();
    EXPECT_EQ(Scenes::Current(), "scTitle");
}
