#include "engine/app/App.h"
#include "engine/layout/Scenes.h"
#include "engine/render/Camera.h"
#include "game/GameTest.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/SolarSystem.h"

TEST_F(GameTest, StartsOnAnEmptyProfileAndAgainOnItsOwn)
{
    const auto isMoonBehindTheWords = []
    {
        const Object& moon = *CelestialSphereController::instance->SolarSys()->GetPlanetRenderer("Moon")->Owner();
        const Vector3 place = Camera::Main()->ToView(moon.Position());
        return place.z > 0 && Rect{0, 0, 1, 1}.Contains(place);
    };
    EXPECT_EQ(Scenes::Current(), "scTitle");
    Advance(3);
    EXPECT_FALSE(isMoonBehindTheWords());
    Away(8 * 3600);
    EXPECT_FALSE(isMoonBehindTheWords());
    Quit();
    EXPECT_FALSE(App::IsRunning());
    Start();
    EXPECT_EQ(Scenes::Current(), "scTitle");
}
