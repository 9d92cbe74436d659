#pragma once

#include "engine/ui/Box.h"
#include "game/home/HudButton.h"

// The way to the wishes. On a strip beside it one reads the present one for a while; when it has come true, in gold until somebody touches
// it.
class MissionButton : public HudButton
{
public:
    Ref<Box> strip;
    Ref<Label> missionLabel, countLabel;

    static void Announce();    // the present wish, again

protected:
    void OnStart() override;

private:
    Task _tell();
    void ShowMission(bool isGolden);
    void ShowStrip(bool isShown);
};
