#pragma once

#include "game/humans/MyHumanController.h"

struct HumanSkillInfo;

// A kind of work, and the tool that characters hold for it. In layouts, this is a string such as "Fishing fishingrod_01_lh".
struct WorkTool
{
    static constexpr std::string_view Expected = "a MyHumanMotion and a tool, such as Fishing fishingrod_01_lh";

    MyHumanMotion motion{};
    std::string equipId;
};

bool ParseValue(std::string_view text, WorkTool& tool);

// Manages the characters. Each area has one character, who moves in when their home is built: see HumanRules::IsAvailable.
class MyHumanManager : public Component
{
public:
    static Ref<MyHumanManager> instance;

    std::vector<MyHumanMotion> costumeMotions;    // the animation for each costume, starting with number 1; event costumes have none
    std::vector<WorkTool> workTools;

    MyHumanMotion MotionOfCostume(int setNum) const;
    std::string ToolOf(MyHumanMotion work) const;    // "None" if the work needs no tool

    static void Refresh();    // shows the characters who have moved in

    // Both return nullptr if there is no such character.
    MyHumanController* GetHuman(AreaId areaId) const;
    MyHumanController* GetHuman(const std::string& humanId) const;

    Task CoPlayClapAll(AreaId ignoreAreaId);    // makes everyone clap except this area's character; ends when they have finished

    // Makes the characters of these areas celebrate if they are wearing a complete costume.
    void UpdatedEquipHumanAreaList(const std::vector<AreaId>& areas) const;

    // Gives the player the reward for a skill that has ended. SkillPopups.cpp sets this function.
    static void (*GetSkillReward)(const HumanSkillInfo& skill);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Task _talk();
    bool LetSomebodyTalk() const;
    Task _watchSkills();    // ends skills whose time is up, and gives the player their rewards

    std::vector<Ref<MyHumanController>> _humanControllerList;
};
