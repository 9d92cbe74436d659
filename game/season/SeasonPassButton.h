#pragma once

#include "engine/objects/Component.h"

// Leads from the wishes to where they lead: <SeasonPassButton x="430" y="780"/>. It wears a red dot while a present waits there.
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
