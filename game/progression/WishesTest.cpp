#include "game/GameTest.h"
#include "game/progression/Wishes.h"
#include "game/rules/AreaRules.h"
#include "game/rules/HomeMissions.h"
#include "game/rules/HumanSkills.h"
#include "game/tables/MissionTable.h"
#include "game/ui/PopupManager.h"

using WishesTest = GardenGameTest;

TEST_F(WishesTest, ATalentThatHasJustBeenUsedCounts)
{
    AreaRules::Find(AreaId::Area1)->Level = 10;    // so that Twill has one
    const std::vector<MissionInfo>& wishes = MissionTable::Instance()->MissionTableList();
    const auto wish = std::ranges::find(wishes, MissionType::HumanSkill, &MissionInfo::MissionType);
    const auto comeToWish = [&]
    {
        Save().MissionStep = static_cast<int>(wish - wishes.begin()) - 1;
        Wishes::Claim();
    };
    comeToWish();
    EXPECT_FALSE(HomeMissions::IsMissionDone());
    ASSERT_TRUE(HumanSkills::Use(HumanSkills::SkillOf("HumanCat1"), false));
    comeToWish();
    EXPECT_TRUE(HomeMissions::IsMissionDone());
}

TEST_F(WishesTest, LeadToThePlaceWhereverItsListWasLeft)
{
    PopupManager::instance->LastAreaProgressValue = 1;
    ASSERT_EQ(HomeMissions::CurrentMission().MissionClearValue, "Area2");
    Wishes::Lead(HomeMissions::CurrentMission());
    Advance(1);
    EXPECT_TRUE(Sees("AreaName/Area2"));
}
