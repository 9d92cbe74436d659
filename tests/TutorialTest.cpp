#include "game/GameTest.h"
#include "game/devtools/NewPlayerBot.h"
#include "game/progression/Missions.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/AreaRules.h"
#include "game/ui/UntilPlayerIsFree.h"

// A new player does what the guide shows, and is called away at every step of the first evening.

namespace
{
class TutorialTest : public testing::Test, protected ErrorWatch, protected NewPlayerBot
{
protected:
    TutorialTest() : NewPlayerBot("scStars") {}

    void LeaveAndComeBack()
    {
        Quit();
        Start();
    }

    // Nobody could store anything any more.
    void LoseAndComeBack()
    {
        const std::filesystem::path kept = Profile().native() + "-kept";
        std::filesystem::copy(Profile(), kept, std::filesystem::copy_options::recursive);
        Quit();
        std::filesystem::remove_all(Profile());
        std::filesystem::rename(kept, Profile());
        Start();
    }

    // All that tells how far the guide is
    static std::string Step()
    {
        return Format("{0} {1} {2}", EnumName(static_cast<TutorialStep>(Save().TutorialStep)),
                      EnumName(static_cast<ShopTutorialStep>(Save().ShopTutorialStep)),
                      EnumName(static_cast<CostumeTutorialStep>(Save().CostumeTutorialStep)));
    }

    void PlayEvening(const std::function<void()>& interrupt)
    {
        std::set<std::string> left;
        for (int turn = 0; Save().IsTutorial; ++turn)
        {
            ASSERT_LT(turn, 600) << "stands still at " << Step() << "\n" << Describe();
            if (left.insert(Step()).second)
                interrupt();
            if (!FollowTutorial() && IsPlayerFree() && !TutorialGuide::IsLeading())
                FulfilMission();
            Advance(1);
        }
        EXPECT_TRUE(Save().IsBookOpen);
        EXPECT_FALSE(Save().IsShopTutorial);
        EXPECT_GT(Save().GotAnimalList.size(), 0u);
    }

    // Between the steps a player is busy with other things.
    static void FulfilMission()
    {
        AreaRules::Find(AreaId::Area1)->Level = 10;    // so that Twill has a talent
        Missions::Claim();
    }
};
}

TEST_F(TutorialTest, GoesOnWhereThePlayerHasLeftIt)
{
    PlayEvening([this] { LeaveAndComeBack(); });
}

TEST_F(TutorialTest, GoesOnAfterASuddenEnd)
{
    PlayEvening([this] { LoseAndComeBack(); });
}
