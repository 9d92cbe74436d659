/*
 * Draws the contents of a chest and passes the rewards to PopupReward, with a title and
 * description for the type of chest.
 */
#include "game/devtools/unused/PopupChestReward.h"

#include "engine/text/Texts.h"
#include "game/shop/ChestDraws.h"

LAYOUT(PopupChestReward);

void PopupChestReward::Init(ChestType type)
{
    // Every type other than NormalChest gets the premium texts.
    const bool isNormal = type == ChestType::NormalChest;
    std::vector<RewardInfo> rewards;
    for (const ChestRewardInfo& info : ChestDraws::DrawContents(type))
        rewards.push_back(info.RewardInfo);
    constexpr bool isGetReward = true, isEffect = true;
    PopupReward::Init(Text(isNormal ? "UICommon/Item_NomalChest" : "UICommon/Item_PremiumChest"),
                      Text(isNormal ? "UIMenu/Shop_NormalChestDesc" : "UIMenu/Shop_PremiumChestDesc"), rewards, isGetReward, isEffect);
}
