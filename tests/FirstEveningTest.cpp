#include "game/GameTest.h"
#include "game/devtools/Newcomer.h"
#include "game/progression/TutorialGuide.h"
#include "game/progression/Wishes.h"
#include "game/rules/AreaRules.h"
#include "game/ui/PlayerTurn.h"

// A new player does what the guide shows, and is called away at every step of the first evening.

namespace
{
class FirstEveningTest : public testing::Test, protected ErrorWatch, protected Newcomer
{
protected:
    FirstEveningTest() : Newcomer("scStars") {}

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
            if (!Follow() && IsPlayerFree() && !TutorialGuide::IsLeading())
                LetWishComeTrue();
            Advance(1);
        }
        EXPECT_TRUE(Save().IsBookOpen);
        EXPECT_FALSE(Save().IsShopTutorial);
        EXPECT_GT(Save().GotAnimalList.size(), 0u);
    }

    // Between the steps a player is busy with other things.
    static void LetWishComeTrue()
    {
        AreaRules::Find(AreaId::Area1)->Level = 10;    // so that Twill has a talent
        Wishes::Claim();
    }
};
}

TEST_F(FirstEveningTest, GoesOnWhereThePlayerHasLeftIt)
{
    PlayEvening([this] { LeaveAndComeBack(); });
}

TEST_F(FirstEveningTest, GoesOnAfterASuddenEnd)
{
    PlayEvening([this] { LoseAndComeBack(); });
}
