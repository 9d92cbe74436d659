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
    std::vector<Ref<Sprite>> stars;    // shown instead of the progress bar if the goal is small; a goal of 3 has three stars

    void Init();
    void OnGetButtonClick();
    void OnDirectButtonClick();

private:
    void ShowReward();

    MissionInfo _info;
};
