#include "game/ads/PopupTimeBuffInfo.h"

#include "engine/text/Texts.h"
#include "game/ads/AdRewards.h"
#include "game/rules/RecentBuffs.h"

LAYOUT(PopupTimeBuffInfo);

void PopupTimeBuffInfo::Init(RewardType type, double delay)
{
    const bool isHeart = type == RewardType::HeartBuff;
    buffSprite->sprite = isHeart ? "btn_ad_heartbuff_02_n" : "btn_ad_starbuff_02_n";
    buffLabel->SetTerm(isHeart ? "UIMenu/AdHeartBuff_RewadBuff" : "UIMenu/AdStarBuff_RewadBuff");
    baseBuffLabel->SetText(Text("UIMenu/AdHeartBuff_DurationTime", AdRewards::BuffSeconds(type) / 60));
    baseBuffLabel2->Owner()->Parent()->SetActive(false);
    RecentBuffs::haveChanged = true;
    Reveal(delay);
}
