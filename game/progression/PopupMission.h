#pragma once

#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/progression/Missions.h"
#include "game/ui/Popup.h"

// The present wish: what is wanted, how far it is, a way there, and stars when it has come true.
class PopupMission : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::WriteLocally};

    Ref<Label> descLabel, countLabel, getValueLabel, rewardLabel;
    Ref<Object> countBar, starRow, rewardPivot, getButtonObj, directButtonObj, heartTouchMissionPivot;
    Ref<ProgressBar> progressBar;
    std::vector<Ref<Sprite>> stars;    // for what takes a few times only

    void Init();
    void OnGetButtonClick();
    void OnDirectButtonClick();

private:
    MissionInfo _info;
};
