#pragma once

#include "engine/ui/Box.h"
#include "game/home/HudButton.h"

// The HUD button that opens the current mission. A strip beside the button shows the mission's text for 30 seconds after Announce(). Once
// the mission is done, the strip turns gold and stays until the player taps the button.
class MissionButton : public HudButton
{
public:
    Ref<Box> strip;
    Ref<Label> missionLabel, countLabel;

    static void Announce();    // shows the strip for 30 seconds

protected:
    void OnStart() override;

private:
    Task _updateStrip();
    void ShowMission(bool isGolden);
    void ShowStrip(bool isShown);
};
