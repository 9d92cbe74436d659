#include "engine/app/App.h"
#include "engine/layout/Scenes.h"
#include "engine/render/Camera.h"
#include "game/GameTest.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/SolarSystem.h"

TEST_F(GameTest, StartsWithANewProfileAndAgainWithTheSameOne)
{
    const auto isMoonBehindTitle = []
    {
        const Object& moon = *CelestialSphereController::instance->SolarSys()->GetPlanetRenderer("Moon")->Owner();
        const Vector3 position = Camera::Main()->ToView(moon.Position());
        return position.z > 0 && Rect{0, 0, 1, 1}.Contains(position);
    };
    EXPECT_EQ(Scenes::Current(), "scTitle");
    Advance(3);
    EXPECT_FALSE(isMoonBehindTitle());
    Away(8 * 3600);
    EXPECT_FALSE(isMoonBehindTitle());
    Quit();
    EXPECT_FALSE(App::IsRunning());
    Start();
    EXPECT_EQ(Scenes::Current(), "scTitle");
}
