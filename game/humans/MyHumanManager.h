#pragma once

#include "game/humans/MyHumanController.h"

struct HumanSkillInfo;

// What one takes into one's hand for a work, in layouts "Fishing fishingrod_01_lh".
struct WorkTool
{
    MyHumanMotion motion{};
    std::string equipId;
};

bool ParseValue(std::string_view text, WorkTool& tool);

// The folk of the island: one lives in each area and is there once that has evolved.
class MyHumanManager : public Component
{
public:
    static Ref<MyHumanManager> instance;

    std::vector<MyHumanMotion> costumeMotions;    // what one does in each whole costume, by its number in the table, from 1
    std::vector<WorkTool> workTools;

    MyHumanMotion MotionOfCostume(int setNum) const;
    std::string ToolOf(MyHumanMotion work) const;    // or "None"

    static void Refresh();    // brings those whose area has just evolved

    // Nothing when nobody has that place or name
    MyHumanController* GetHuman(AreaId areaId) const;
    MyHumanController* GetHuman(const std::string& humanId) const;

    Task CoPlayClapAll(AreaId ignoreAreaId);                                   // until the last has done so
    void UpdatedEquipHumanAreaList(const std::vector<AreaId>& areas) const;    // who has got a whole costume there is glad of it

    // A skill that brings something has ended. The garden's screen says here how that is given.
    static void (*GetSkillReward)(const HumanSkillInfo& skill);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Task _talk();    // somebody, every twenty seconds
    bool LetSomebodyTalk() const;
    Task _watchSkills();

    std::vector<Ref<MyHumanController>> _humanControllerList;
};
