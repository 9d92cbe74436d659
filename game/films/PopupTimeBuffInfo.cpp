#include "game/films/PopupTimeBuffInfo.h"

#include "engine/text/Texts.h"
#include "game/tables/CommonTable.h"

LAYOUT(PopupTimeBuffInfo);

void PopupTimeBuffInfo::Init(RewardType type, double delay)
{
    const CommonTable& common = *CommonTable::Instance();
    const bool isHeart = type == RewardType::HeartBuff;
    const int seconds = isHeart ? common.AdHeartBuffDurationTime : common.AdStarBuffDurationTime;
    buffSprite->sprite = isHeart ? "btn_ad_heartbuff_02_n" : "btn_ad_starbuff_02_n";
    buffLabel->SetTerm(isHeart ? "UIMenu/AdHeartBuff_RewadBuff" : "UIMenu/AdStarBuff_RewadBuff");
    baseBuffLabel->SetText(Text("UIMenu/AdHeartBuff_DurationTime", seconds / 60));
    baseBuffLabel2->Owner()->Parent()->SetActive(false);
    Reveal(delay);
}
