#include "game/GameTest.h"
#include "game/progression/Missions.h"
#include "game/rules/AreaRules.h"
#include "game/rules/HumanSkills.h"
#include "game/rules/MissionRules.h"
#include "game/tables/MissionTable.h"
#include "game/ui/PopupManager.h"

using MissionsTest = GardenGameTest;

TEST_F(MissionsTest, ATalentThatHasJustBeenUsedCounts)
{
    AreaRules::Find(AreaId::Area1)->Level = 10;    // so that Twill has one
    const std::vector<MissionInfo>& wishes = MissionTable::Instance()->MissionTableList();
    const auto wish = std::ranges::find(wishes, MissionType::HumanSkill, &MissionInfo::MissionType);
    const auto comeToWish = [&]
    {
        Save().MissionStep = static_cast<int>(wish - wishes.begin()) - 1;
        Missions::Claim();
    };
    comeToWish();
    EXPECT_FALSE(MissionRules::IsMissionDone());
    ASSERT_TRUE(HumanSkills::Use(HumanSkills::SkillOf("HumanCat1"), false));
    comeToWish();
    EXPECT_TRUE(MissionRules::IsMissionDone());
}

TEST_F(MissionsTest, LeadToThePlaceWhereverItsListWasLeft)
{
    PopupManager::instance->LastAreaProgressValue = 1;
    ASSERT_EQ(MissionRules::CurrentMission().MissionClearValue, "Area2");
    Missions::Lead(MissionRules::CurrentMission());
    Advance(1);
    EXPECT_TRUE(Sees("AreaName/Area2"));
}
