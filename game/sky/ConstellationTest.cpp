#include "game/sky/ConstellationStarsManager.h"
#include "game/sky/SkyTest.h"

namespace
{
class ConstellationTest : public SkyTest
{
protected:
    static std::vector<float> Drawn(const ConstellationController& figure)
    {
        std::vector<float> drawn;
        for (const ConstellationController::Line& line : figure.Lines())
            drawn.push_back(std::round(line.drawn * 10) / 10);
        return drawn;
    }

    static bool ShowsName(const ConstellationController& figure) { return figure.Owner()->Children().back()->IsActive(); }
};
}

TEST_F(ConstellationTest, LinesAreDrawnOneAfterTheOther)
{
    manager->AddHaveConstellation("Cnc");
    ConstellationController& cancer = LookAt("Cnc");
    const std::vector<int>& stars = cancer.starIds;
    EXPECT_FALSE(cancer.AreLinesVisible());

    manager->SetLineInConstellation(true);
    Advance(0.25);
    EXPECT_EQ(Drawn(cancer), (std::vector<float>{0, 0, 0, 0}));
    for (int frame = 0; frame < 15; ++frame)    // meanwhile, the sky turns, which must not restart the animation of the lines
    {
        manager->UpdateAllConstellation(true, false);
        Advance(1 / 60.0);
    }
    EXPECT_NEAR(cancer.Lines()[0].drawn, 0.6, 0.1);
    EXPECT_NEAR(cancer.Lines()[1].drawn, 0.3, 0.1);
    Advance(0.25);
    EXPECT_GT(ConstellationStarsManager::Instance()->GetStarObject(stars[0])->scale, 1.2f);
    Advance(1);
    EXPECT_EQ(Drawn(cancer), (std::vector<float>{1, 1, 1, 1}));
    EXPECT_EQ(ConstellationStarsManager::Instance()->GetStarObject(stars[0])->scale, 1.5f);

    manager->SetLineInConstellation(false);
    manager->SetLineInConstellation(true);
    EXPECT_EQ(Drawn(cancer), (std::vector<float>{0, 0, 0, 0}));
}

TEST_F(ConstellationTest, OnlyOpenedConstellationsAreVisibleUnlessAllAreShown)
{
    manager->isLineVisible = manager->isLabelVisible = true;
    manager->AddHaveConstellation("Ori");
    const ConstellationController& orion = LookAt("Ori");
    const ConstellationController& taurus = *manager->GetConstellationObject("Tau", false);
    EXPECT_TRUE(orion.AreLinesVisible());
    EXPECT_TRUE(ShowsName(orion));
    EXPECT_FALSE(taurus.AreLinesVisible());

    manager->ChangeViewConstellations(CameraMode::Constellation);
    LookAt("Ori");
    EXPECT_TRUE(taurus.AreLinesVisible());
    EXPECT_FALSE(manager->GetConstellationObject("Sco", false)->AreLinesVisible());    // behind the camera

    manager->ChangeViewConstellations(CameraMode::None);
    EXPECT_FALSE(taurus.AreLinesVisible());
    EXPECT_TRUE(orion.AreLinesVisible());
}

TEST_F(ConstellationTest, TheViewIsNarrowerInObservationMode)
{
    manager->isLabelVisible = true;
    manager->AddHaveConstellation("Ori");
    EXPECT_TRUE(ShowsName(LookAt("Ori", {0, 42, 0})));
    EXPECT_FALSE(ShowsName(LookAt("Ori", {0, 47, 0})));
    manager->isObservationMode = true;
    EXPECT_FALSE(ShowsName(LookAt("Ori", {0, 42, 0})));
}

TEST_F(ConstellationTest, OnlyTheTargetIsVisibleAfterTheSkyHasTurnedToIt)
{
    manager->isLineVisible = manager->isLabelVisible = true;
    manager->AddHaveConstellation("Ori");
    manager->AddHaveConstellation("Tau");
    LookAt("Ori");
    manager->SetTargetConstellation("Tau");
    const ConstellationController& taurus = *manager->GetConstellationObject("Tau", true);
    EXPECT_FALSE(manager->GetConstellationObject("Ori", true)->AreLinesVisible());

    taurus.Owner()->GetComponent<ConstellationController>()->Reset();
    manager->UpdateAllConstellation(true, false);
    EXPECT_FALSE(taurus.AreLinesVisible());
    manager->UpdateAllConstellation(false, false);
    EXPECT_TRUE(taurus.AreLinesVisible());
    EXPECT_FALSE(ShowsName(taurus));
    Advance(0.6);
    EXPECT_TRUE(ShowsName(taurus));
}

TEST_F(ConstellationTest, OnlyOpenedPlanetsAndTheMoonAreVisible)
{
    const auto isShown = [&](const char* planet) { return manager->GetPlanetTransform(planet)->IsActive(); };
    manager->SetPlanetVisible(true);
    EXPECT_TRUE(isShown("Moon"));
    EXPECT_FALSE(isShown("Mars"));
    manager->SetupPlanet({{.Id = "Mars", .IsOpen = true}, {.Id = "Venus"}});
    manager->SetPlanetVisible(true);
    EXPECT_TRUE(isShown("Mars"));
    EXPECT_FALSE(isShown("Venus"));

    auto& mars = *manager->GetPlanetTransform("Mars")->GetComponent<PlanetRenderer>();
    mars.ShowNameBriefly();
    Advance(1);
    EXPECT_TRUE(mars.nameLabel->IsActive());
    Advance(10);
    EXPECT_FALSE(mars.nameLabel->IsActive());

    manager->ChangeViewConstellations(CameraMode::Constellation);
    EXPECT_TRUE(isShown("Sun"));
    manager->SetPlanetVisible(false);
    EXPECT_FALSE(isShown("Moon"));
}

TEST_F(ConstellationTest, OnlyStarsWithANameHaveALabel)
{
    manager->AddHaveConstellation("Ori");
    LookAt("Ori");
    manager->SetLabelInConstellation(true);
    const auto* stars = ConstellationStarsManager::Instance();
    EXPECT_TRUE(stars->GetStarObject(27989)->label);     // Betelgeuse
    EXPECT_FALSE(stars->GetStarObject(27913)->label);    // a nameless star in Orion
    EXPECT_FALSE(stars->GetStarObject(80763)->label);    // Antares, whose label isn't created until the star is in view
    EXPECT_TRUE(complaints.empty()) << complaints.front();
}
