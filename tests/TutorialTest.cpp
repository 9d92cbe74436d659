#include "game/GameTest.h"
#include "game/devtools/NewPlayerBot.h"
#include "game/progression/Missions.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/AreaRules.h"
#include "game/ui/UntilPlayerIsFree.h"

// Tests that a new player can complete the tutorial, even if the game quits or crashes at each step.

namespace
{
class TutorialTest : public testing::Test, protected ErrorWatch, protected NewPlayerBot
{
protected:
    TutorialTest() : NewPlayerBot("scStars") {}

    void Restart()
    {
        Quit();
        Start();
    }

    // Restarts the game as if it had crashed. A crashing game has no chance to store anything, so this undoes whatever Quit() stores.
    void RestartAfterCrash()
    {
        const std::filesystem::path copy = Profile().native() + "-kept";
        std::filesystem::copy(Profile(), copy, std::filesystem::copy_options::recursive);
        Quit();
        std::filesystem::remove_all(Profile());
        std::filesystem::rename(copy, Profile());
        Start();
    }

    // Returns the current steps of the main, shop and costume tutorials, which new players go through in their first session.
    static std::string Step()
    {
        return Format("{0} {1} {2}", EnumName(static_cast<TutorialStep>(Save().TutorialStep)),
                      EnumName(static_cast<ShopTutorialStep>(Save().ShopTutorialStep)),
                      EnumName(static_cast<CostumeTutorialStep>(Save().CostumeTutorialStep)));
    }

    // Plays until the main tutorial has ended. Calls `interrupt` once at each step.
    void CompleteTutorial(const std::function<void()>& interrupt)
    {
        std::set<std::string> interrupted;
        for (int turn = 0; Save().IsTutorial; ++turn)
        {
            ASSERT_LT(turn, 600) << "the tutorial is stuck at " << Step() << "\n" << Describe();
            if (interrupted.insert(Step()).second)
                interrupt();
            if (!FollowTutorial() && IsPlayerFree() && !TutorialGuide::IsLeading())
                SkipMission();
            Advance(1);
        }
        EXPECT_TRUE(Save().IsBookOpen);
        EXPECT_FALSE(Save().IsShopTutorial);
        EXPECT_GT(Save().GotAnimalList.size(), 0u);
    }

    // Skips to the next mission, as if the player had completed the current one. Some tutorial steps only start with a certain mission.
    static void SkipMission()
    {
        AreaRules::Find(AreaId::Area1)->Level = 10;    // unlocks the first character's skill; without it, the tutorial would end early
        Missions::Claim();
    }
};
}

TEST_F(TutorialTest, ContinuesAfterTheGameQuits)
{
    CompleteTutorial([this] { Restart(); });
}

TEST_F(TutorialTest, ContinuesAfterTheGameCrashes)
{
    CompleteTutorial([this] { RestartAfterCrash(); });
}
