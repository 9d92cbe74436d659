#include "game/ui/GoalRow.h"

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/core/RewardType.h"
#include "game/services/MyAnalytics.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/SoundManager.h"

LAYOUT(GoalRow, picture, nameLabel, descLabel, countLabel, progressBar, getButtonObj, OnGetButtonClick);

void GoalRow::Show(const Goal& goal, std::function<int()> claim)
{
    _claim = std::move(claim);
    picture->sprite = goal.picture;
    nameLabel->SetText(goal.name);
    descLabel->SetText(goal.desc);
    countLabel->SetText(Format("{0} / {1}", goal.progress, goal.clearValue));
    progressBar->value = static_cast<float>(goal.progress) / static_cast<float>(goal.clearValue);
    countLabel->Owner()->SetActive(!goal.isComplete);
    progressBar->Owner()->SetActive(!goal.isComplete);

    getButtonObj->Show(goal.gems,
                       goal.isComplete                    ? PriceState::Max
                       : goal.progress >= goal.clearValue ? PriceState::Payable
                                                          : PriceState::Locked,
                       goal.desc);
}

void GoalRow::OnGetButtonClick()
{
    const int gems = _claim();
    if (gems <= 0)
        return;
    SoundManager::Play(UISoundType::sfx_reward_get);
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
    GainBezierEff::Play(GameMoneyType::Cash, getButtonObj->Owner()->Position(), gems);
    MyAnalytics::EarnVirtualCurrency("achieve", RewardType::Cash, gems);
    Owner()->GetComponentInParent<MySuperScrollListWrapper>()->RefreshAllItems();
}
