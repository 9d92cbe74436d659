#include "game/GameTest.h"
#include "game/progression/Missions.h"
#include "game/rules/AreaRules.h"
#include "game/rules/HumanSkills.h"
#include "game/rules/MissionRules.h"
#include "game/tables/MissionTable.h"
#include "game/ui/PopupManager.h"

using MissionsTest = GardenGameTest;

TEST_F(MissionsTest, ASkillThatIsAlreadyRunningCounts)
{
    AreaRules::Find(AreaId::Area1)->Level = 10;    // unlocks the skill of this area's character
    const std::vector<MissionInfo>& missions = MissionTable::Instance()->MissionTableList();
    const auto mission = std::ranges::find(missions, MissionType::HumanSkill, &MissionInfo::MissionType);
    const auto startMission = [&]
    {
        Save().MissionStep = static_cast<int>(mission - missions.begin()) - 1;
        Missions::Claim();
    };
    startMission();
    EXPECT_FALSE(MissionRules::IsMissionDone());
    ASSERT_TRUE(HumanSkills::Use(HumanSkills::SkillOf("HumanCat1"), false));
    startMission();
    EXPECT_TRUE(MissionRules::IsMissionDone());
}

TEST_F(MissionsTest, OpenTheListAtTheAreaOfTheMission)
{
    PopupManager::instance->LastAreaProgressValue = 1;
    ASSERT_EQ(MissionRules::CurrentMission().MissionClearValue, "Area2");
    Missions::OpenScreen(MissionRules::CurrentMission());
    Advance(1);
    EXPECT_TRUE(Sees("AreaName/Area2"));
}
