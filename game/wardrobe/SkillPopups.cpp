#include "game/wardrobe/SkillPopups.h"

#include "engine/text/Texts.h"
#include "game/humans/MyHumanManager.h"
#include "game/rules/HumanSkills.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupReward.h"

LAYOUT(PopupSkillInfo, humanNameLabel, skillCard);
LAYOUT(PopupSkillHelp);

namespace
{
const bool isPaid = []
{
    MyHumanManager::GetSkillReward = [](const HumanSkillInfo& skill) { SkillGifts::Give(HumanSkills::DrawGifts(skill)); };
    return true;
}();
}

void PopupSkillInfo::Init(const HumanSkillInfo& info)
{
    humanNameLabel->SetTerm("HumanCharName/" + info.HumanCharId);
    skillCard->Init(info);
}

void SkillGifts::Give(const std::vector<RewardInfo>& gifts)
{
    if (!gifts.empty())
        PopupManager::instance->ShowPopupAs<PopupReward>({.onClose = PopupOpening::OnClose::Save}, Text("UIMenu/Skill_Gift"), "", gifts,
                                                         true, false);
}
