#pragma once

#include "engine/ui/Label.h"
#include "game/ui/Popup.h"

// A popup with the latest lines of the game's log, newest first.
class PopupLog : public Popup
{
public:
    Ref<Label> logLabel;

    static void KeepLines();    // starts recording the log; the popup can't show what was logged before

    void Init();

    void OnCloseButtonClick() override { Close(false); }
};
