#include "game/wardrobe/SkillPopups.h"

#include "engine/text/Texts.h"
#include "game/core/GameData.h"
#include "game/core/MyUtils.h"
#include "game/core/PPManager.h"
#include "game/humans/MyHumanManager.h"
#include "game/rules/HumanSkills.h"
#include "game/shop/RewardBundle.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupReward.h"
#include "game/ui/UntilPlayerIsFree.h"

LAYOUT(PopupSkillInfo, humanNameLabel, skillCard);
LAYOUT(PopupSkillHelp);

namespace
{
const bool isRegistered = []
{
    MyHumanManager::GetSkillReward = [](const HumanSkillInfo& skill) { SkillGifts::Give(HumanSkills::RollRewards(skill)); };
    return true;
}();

Task Show(std::vector<RewardInfo> gifts)
{
    co_await UntilPlayerIsFree();
    constexpr bool isGetReward = false, isEffect = false;    // the player already has the rewards
    PopupManager::instance->ShowPopup<PopupReward>(Text("UIMenu/Skill_Gift"), "", gifts, isGetReward, isEffect);
}
}

void PopupSkillInfo::Init(const HumanSkillInfo& info)
{
    humanNameLabel->SetTerm("HumanCharName/" + info.HumanCharId);
    skillCard->Init(info);
}

void SkillGifts::Give(const std::vector<RewardInfo>& gifts)
{
    if (gifts.empty())
        return;
    constexpr bool isNotice = true;
    for (const RewardInfo& gift : gifts)
        RewardBundle::GiveOne(gift, "costume_set_skill", isNotice);
    PPManager::SaveSaveUserInfo(Save());    // save now, so that the player can't get different rewards by restarting the game
    Run(Show(gifts));
}
