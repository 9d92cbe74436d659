#include "game/ui/PopupReward.h"

#include "engine/base/Value.h"
#include "engine/ui/Anchor.h"
#include "game/rules/RewardRules.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardItems.h"

LAYOUT(PopupReward, titleLabel, descLabel, grid, okButtonObj);
LAYOUT(PopupRewardMsgBox, titleLabel, descLabel, heartRewardValueLabel, gemRewardValueLabel, heartPivot, gemPivot);

void PopupReward::Init(const std::string& titleStr, const std::string& descStr, const std::vector<RewardInfo>& rewardInfoList,
                       bool isGetReward, bool isEffect)
{
    SoundManager::Play(UISoundType::sfx_reward_get);
    titleLabel->SetText(titleStr);
    descLabel->SetText(descStr);
    if (descStr.empty())
        titleLabel->GetComponent<Anchor>()->offset.y = -150;    // centres the title in the space for both title and description

    bool hasFlyingGems = false;
    int gems = 0;
    for (const RewardInfo& reward : rewardInfoList)
    {
        int value = 0;
        const bool flies = isEffect && reward.RewardType == RewardType::Cash && ParseValue(reward.RewardValue.Get(), value);
        hasFlyingGems |= flies;
        if (isGetReward && flies)
            gems = ProtectedInt::Sum(gems, value);
        else if (isGetReward)
            RewardRules::GetReward(reward, true);
        ::Create<RewardItemFN>(grid->Owner())->Init(reward);
    }
    if (hasFlyingGems)
        _gems = std::make_shared<PendingGain>(GameMoneyType::Cash, gems);
    grid->Reposition();
    const bool isOneRow = std::ssize(rewardInfoList) <= grid->columns;
    content->GetComponent<Widget>()->height = isOneRow ? 714 : 940;
}

void PopupReward::OnCloseButtonClick()
{
    SoundManager::Play(UISoundType::sfx_reward_get);
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    if (_gems)
        GainBezierEff::Play(std::move(_gems), okButtonObj->Position());
    Close(false);
}

void PopupRewardMsgBox::Init(RewardType type, const std::string& title, const std::string& desc, const std::string& value)
{
    titleLabel->SetText(title);
    descLabel->SetText(desc);
    const bool isHeart = type == RewardType::Heart;
    heartPivot->SetActive(isHeart);
    gemPivot->SetActive(!isHeart);
    (isHeart ? heartRewardValueLabel : gemRewardValueLabel)->SetText(value);
}
