#pragma once

#include "engine/objects/Component.h"

// A button that opens the season pass: <SeasonPassButton x="430" y="780"/>. A red dot shows that the player can collect a reward.
class SeasonPassButton : public Component
{
public:
    Ref<Object> noticeObj;

    void OnShowPopupMissionRewardButtonClick();

protected:
    void OnStart() override;

private:
    void UpdateUI();
};
