#include "game/GameTest.h"
#include "game/core/AchieveType.h"
#include "game/core/GameData.h"
#include "game/progression/PopupAchieve.h"
#include "game/rules/AchieveRules.h"
#include "game/ui/PopupManager.h"

namespace
{
class AchieveTest : public GardenGameTest
{
protected:
    static const SaveAchieveInfo& Photos() { return AchieveRules::Find(AchieveType::CameraShootAccu); }
};
}

TEST_F(AchieveTest, EachStepIsRewardedOnceAndSurplusProgressIsKept)
{
    AchieveRules::Find(AchieveType::CameraShootAccu).Step = 6;
    AchieveRules::Find(AchieveType::CameraShootAccu).Progress = AchieveRules::StepOf(AchieveType::CameraShootAccu).AchieveClearValue + 2;
    AchieveRules::Find(AchieveType::AreaLvUpAccu).IsComplete = true;
    EXPECT_EQ(AchieveRules::Sorted().front(), AchieveType::CameraShootAccu);
    EXPECT_EQ(AchieveRules::Sorted().back(), AchieveType::AreaLvUpAccu);

    const int gems = std::stoi(AchieveRules::StepOf(AchieveType::CameraShootAccu).RewardValue);
    PopupManager::instance->ShowPopup<PopupAchieve>();
    Advance(1);
    Tap(std::to_string(gems));
    EXPECT_EQ(Photos().Step, 7);
    EXPECT_EQ(Photos().Progress, 2);
    Quit();    // while the gems are still flying to their counter
    Start();
    EXPECT_EQ(Save().Cash, gems);
    EXPECT_EQ(Photos().Step, 7);
}

TEST_F(AchieveTest, TheLastStepCompletesTheAchievement)
{
    SaveAchieveInfo& photos = AchieveRules::Find(AchieveType::CameraShootAccu);
    int steps = 0;
    for (photos.Progress = 1000000; !photos.IsComplete; ++steps)
        ASSERT_GT(AchieveRules::Claim(AchieveType::CameraShootAccu), 0);
    EXPECT_EQ(steps, photos.Step);
    EXPECT_EQ(AchieveRules::Claim(AchieveType::CameraShootAccu), 0);
}

TEST_F(AchieveTest, SavesOfOtherVersionsAreRepaired)
{
    std::vector<SaveAchieveInfo>& achievements = Save().SaveAchieveList;
    std::erase_if(achievements, [](const SaveAchieveInfo& one) { return one.Type == AchieveType::AdStarAccu; });
    AchieveRules::Find(AchieveType::CameraShootAccu).Step = 5000;
    AchieveRules::Repair();
    EXPECT_EQ(achievements.size(), 8u);
    EXPECT_FALSE(AchieveRules::IsDone(AchieveType::AdStarAccu));
    EXPECT_TRUE(Photos().IsComplete);
    EXPECT_GT(AchieveRules::StepOf(AchieveType::CameraShootAccu).AchieveClearValue, 0);
}
