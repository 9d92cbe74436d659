#pragma once

#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/progression/Missions.h"
#include "game/ui/Popup.h"

// Shows the current mission, with its progress and its reward in stars. A button opens the screen where the player can do the mission.
class PopupMission : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::WriteLocally};

    Ref<Label> descLabel, countLabel, getValueLabel, rewardLabel;
    Ref<Object> countBar, starRow, rewardPivot, getButtonObj, directButtonObj, heartTouchMissionPivot;
    Ref<ProgressBar> progressBar;
    std::vector<Ref<Sprite>> stars;    // one star per step; they replace the progress bar if the mission has few steps

    void Init();
    void OnGetButtonClick();
    void OnDirectButtonClick();

private:
    MissionInfo _info;
};
