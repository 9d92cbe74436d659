#include "game/humans/MyHumanManager.h"
#include "game/rules/HumanSkills.h"

// Makes the first area's character use a skill, to capture the skill in screenshots. The costume determines which skill it is. Run it with:
// ./play --shot look.png --scene scStars --after 14 --open SkillPreview --tap 4
class SkillPreview : public Component
{
protected:
    void OnStart() override
    {
        MyHumanController& human = *MyHumanManager::instance->GetHuman(AreaId::Area1);
        HumanSkills::Use(HumanSkills::SkillOf(human.HumanId()), true);
        human.StartSkillAction([] {});
    }
};

LAYOUT(SkillPreview);
