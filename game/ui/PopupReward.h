#pragma once

#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "game/core/GameTypes.h"
#include "game/rules/PendingGain.h"
#include "game/ui/Popup.h"

// A popup that shows a list of rewards. With isGetReward, it also gives the rewards to the player. With isEffect, gems fly to their counter
// when the popup closes.
class PopupReward : public Popup
{
public:
    Ref<Label> titleLabel, descLabel;
    Ref<Grid> grid;
    Ref<Object> okButtonObj;

    void Init(const std::string& titleStr, const std::string& descStr, const std::vector<RewardInfo>& rewardInfoList, bool isGetReward,
              bool isEffect);

    void OnCloseButtonClick() override;

private:
    std::shared_ptr<PendingGain> _gems;    // already credited, but their icons only fly to the counter when the popup closes
};

// A popup that shows an amount of hearts or gems. It doesn't credit them.
class PopupRewardMsgBox : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    Ref<Label> titleLabel, descLabel, heartRewardValueLabel, gemRewardValueLabel;
    Ref<Object> heartPivot, gemPivot;

    void Init(RewardType type, const std::string& title, const std::string& desc, const std::string& value);
};
